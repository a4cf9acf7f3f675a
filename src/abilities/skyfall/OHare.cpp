#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/AbilityId.h"

// An airplane crosses the field from the right. It stuns the zombies that were there when it was called, and hits each
// as it passes. A talent may send them all at the hero afterwards.
class OHareActivatedAbility : public ActivatedAbility {
public:
    static constexpr std::string_view kEvent = "ABILITY_FX_01_OHARE";

    float GetBaseDurationTime() const override { return 3; }
    void StartAbility() { StartRoutine(CallAirplane()); }

    void Finish() override {
        ActivatedAbility::Finish();
        if (!SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) return;
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) zombie->SetTarget(&hero());
    }

    DERIVED_FIELDS(ActivatedAbility, timeStepSize, boneOffsetOnX, SpawnMaxMagnitudeOnZ, bloodParticles, SmokeParticle,
                   airplaneTemplate)

private:
    // The airplane does harm from when it is first right of the middle until it has passed this.
    static constexpr float kWindowEndX = -300;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    // An airplane whose use has been cut short flies on, but does no more harm.
    Routine CallAirplane() {
        const float z = HeroesManager::instance()->GetZAxisCenter() - SpawnMaxMagnitudeOnZ;
        const Ref<GameObject> airplane = Spawn(*airplaneTemplate, {0, 0, z});
        const Ref<WorldSkeleton> skeleton = airplane->GetComponentInChildren<WorldSkeleton>();
        const BoneRef wheelBone = skeleton->FindBone("ability_ohare");
        const auto wheel = [&wheelBone] { return Vec3(Vec2(wheelBone.worldPosition()), 0); };
        const Ref<GameObject> smoke = Spawn(*SmokeParticle, wheel());

        List<SpawnRef<Zombie>> unhit;
        for (Zombie* zombie : LevelManager::instance()->activeZombies) unhit.push_back(zombie);
        List<SpawnRef<Zombie>> unstunned = unhit;

        for (bool firstAnimationFrameHasBeenSkipped = false, proceedAbility = false;
             !skeleton->state().GetCurrent(0)->IsComplete();) {
            smoke->transform().SetPosition(wheel());
            const Vec3 front = wheel() - Vec3(boneOffsetOnX, 0, 0);
            if (!firstAnimationFrameHasBeenSkipped) {
                firstAnimationFrameHasBeenSkipped = proceedAbility = front.x > 0;
            } else if (front.x < kWindowEndX) {
                proceedAbility = false;
            }
            if (proceedAbility && hero().IsAbilityActive()) {
                HitPassed(unhit, front);
                StunInPlay(unstunned);
            }
            co_await Seconds(timeStepSize);
        }
        Destroy(airplane);
        Destroy(smoke);
    }

    // These two strike from the list whom they reach.
    void HitPassed(List<SpawnRef<Zombie>>& zombies, Vec3 front) {
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        for (SpawnRef<Zombie>& zombie : zombies) {
            if (!SkillUtils::IsAliveInPlay(zombie) || zombie->transform().position().x <= front.x) continue;
            PlayParticlesInstant(bloodParticles, zombie->transform().position());
            std::exchange(zombie, {})
                ->Hit(SkillUtils::AbilityHit(hero(), damage, front, {0, 1, 0}, RagdollDamageHint::Ability));
        }
    }

    void StunInPlay(List<SpawnRef<Zombie>>& zombies) const {
        const float seconds = NodeSecondaryValue(AbilityId::HeroAbility);
        for (SpawnRef<Zombie>& zombie : zombies) {
            if (SkillUtils::IsAliveInPlay(zombie))
                std::exchange(zombie, {})->ApplyDebuffStates(ZombieDebuff::Stunned, seconds, &hero(), 0);
        }
    }

    float timeStepSize = 0.1f;
    float boneOffsetOnX = 0;
    // How far in front of the party's middle it flies.
    float SpawnMaxMagnitudeOnZ = 30;
    Ref<GameObject> bloodParticles;
    Ref<GameObject> SmokeParticle;
    Ref<GameObject> airplaneTemplate;
};

using OHareAbilityState = EventForwardingState<OHareActivatedAbility, &OHareActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> OHareActivatedAbility::CreateState() {
    return std::make_unique<OHareAbilityState>(hero());
}

REGISTER_COMPONENT(OHareActivatedAbility)
