#include "abilities/falling/FallingItems.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Brings down a giant palm, which strikes the whole wave and may put it to sleep for the rest of the use.
class KunlunActivatedAbility : public ActivatedAbility {
public:
    static constexpr std::string_view kEvent = "ABILITY_FX_01_KUNLUN";

    float GetBaseDurationTime() const override { return kSeconds; }
    void StartAbility() { StartRoutine(IE_DropBudahPalm()); }

    DERIVED_FIELDS(ActivatedAbility, timeDelayBeforeDamage, budahPalmTemplate, impactParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine IE_DropBudahPalm() {
        const Vec3 point{0, 0, HeroesManager::instance()->GetZAxisCenter()};
        FallingItems::Show(*this, *pooledObjects.Take(budahPalmTemplate), "kunlun_ability", point,
                           timeDelayBeforeDamage + kLyingSeconds);
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), damage, point, {0, -1, 0}, RagdollDamageHint::Ability);
        const bool sleep = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
        co_await Seconds(timeDelayBeforeDamage);

        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            if (!zombie || zombie->IsDead()) continue;
            zombie->Hit(hit);
            if (sleep) zombie->ApplyDebuffStates(ZombieDebuff::Sleeping, activeDurationTimer, &hero(), 0);
        }
        PlayParticlesInstant(impactParticles, point);
        SoundManager::instance()->PlaySound("ability_gong");
    }

    static constexpr float kSeconds = 4;
    static constexpr float kLyingSeconds = 2;

    float timeDelayBeforeDamage = 0.05f;
    Ref<GameObject> budahPalmTemplate;
    Ref<GameObject> impactParticles;
};

using KunlunAbilityState = EventForwardingState<KunlunActivatedAbility, &KunlunActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> KunlunActivatedAbility::CreateState() {
    return std::make_unique<KunlunAbilityState>(hero());
}

REGISTER_COMPONENT(KunlunActivatedAbility)
