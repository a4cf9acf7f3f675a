#include "abilities/decoys/Decoy.h"
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Throws meat that draws every zombie. The throw reloads her special weapon and strengthens it, and may reload those of
// the other Outdoorsmen.
class TampaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

    void Aim() { AimForThrow(hero()); }

    void ThrowGrenade() {
        const Vec3 start = HandPoint(hero());
        GameObject& thrown = meat.Replace(*this, *grenadeTemplate);
        if (!isInstantAbility) AbilityManager::instance()->Show(&thrown);
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false);
        meat.Start(*this, Move(&thrown.transform(), {start, target, grenadeAnimationCurve, kArcHeight}));
        ArmSpecialWeapons();
    }

    DERIVED_FIELDS(ActivatedAbility, grenadeTemplate, grenadeAnimationCurve, explosionParticles, grenadeAnimTime)

private:
    static constexpr float kArcHeight = 20;
    static constexpr float kDegreesPerSecond = -1000;
    static constexpr float kLyingAngle = 108;

    void OnDestroy() override {
        meat.Discard();
        ActivatedAbility::OnDestroy();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    // The ability node's weapon tag keeps the buff to the special weapon.
    void ArmSpecialWeapons() const {
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility),
                            BuffDurationType::timer, GetActiveDurationTime());
        NotificationCenter::PostNotification("InvalidateCache", &hero());
        const bool sharesOut = SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier));
        for (const Hero* member : Party()) {
            const bool isDue = member == &hero() || (sharesOut && member->data->Tags().Contains("Outdoorsmen"));
            if (isDue && member->specialWeapon) member->specialWeapon->InstantReload();
        }
    }

    Routine Move(Ref<Transform> body, Arc arc) {
        hero().currentTarget = nullptr;
        co_await FlyOnArc(body, arc, grenadeAnimTime, [body](Vec3) {
            body->Rotate({0, 0, kDegreesPerSecond * Time::delta()});
        });
        body->SetPosition(arc.At(1));
        body->SetLocalEulerAngles({0, 0, kLyingAngle});
        BackgroundChooser::TempAttach(meat.object());
        PlayParticlesInstant(explosionParticles, body->position());
        SoundManager::instance()->PlaySound("ability_steak_slap");
        co_await meat.Lure(GetActiveDurationTime());
        meat.Remove();
    }

    Ref<GameObject> grenadeTemplate;
    Curve grenadeAnimationCurve;
    Ref<GameObject> explosionParticles;
    float grenadeAnimTime = 1;
    Decoy meat;
};

using TampaAbilityState =
    BeginAndFireState<TampaActivatedAbility, &TampaActivatedAbility::Aim, &TampaActivatedAbility::ThrowGrenade>;

std::unique_ptr<ActivatedAbilityHeroState> TampaActivatedAbility::CreateState() {
    return std::make_unique<TampaAbilityState>(hero());
}

REGISTER_COMPONENT(TampaActivatedAbility)
