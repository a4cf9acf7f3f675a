/*
 * Moves the hero to the middle lane and runs a routine that keeps skewered zombies on the lance in
 * every frame and looks for new victims at intervals. The state starts the charge on one animation
 * event, and stops it on another or when the state itself ends. Stopping forgets the victims and
 * puts her back in her place. The list of struck zombies decides who is first and keeps anyone
 * from being struck twice in one charge.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/ZombieLists.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"

// Charges down the squad's middle lane with a lance, which is part of her puppet. The first zombie that it meets dies
// outright, those too weak for its blow are skewered, and the rest are thrown aside.
class BuckinghamActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kSeconds; }

    // The trigger after one that got through is ignored.
    void TriggerInstant() override {
        // Clears the flag as it reads it. After a trigger that got through, the second is dropped
        // and the third may pass again.
        if (std::exchange(secondTrigger, false)) return;
        // Without the skill there is no roll and the trigger goes through. A failed roll leaves
        // the flag unset, so the next trigger rolls again.
        if (SkillUtils::IsLearnt(*this, AbilityId::Ability) &&
            !SkillUtils::Roll(SkillUtils::TeamConditionedValue(*this, AbilityId::Ability)))
            return;
        secondTrigger = true;
        ActivatedAbility::TriggerInstant();
    }

    void StartAbility() {
        // A charge that is still running must be undone first. Otherwise the middle lane would be
        // saved as her own place, and she would stay there afterwards.
        StopAbility();
        heroPosRef = hero().transform().position();
        // Only z changes; x and y remain her own.
        hero().transform().SetPosition({heroPosRef->x, heroPosRef->y, HeroesManager::instance()->GetZAxisCenter()});
        StartRoutine(Joust());
    }

    void StopAbility() {
        StopAllRoutines();
        impaledZombies.Clear();
        struckZombies.clear();
        // Emptied as it is used, so further calls do not move her. That matters because the end
        // event, the end of the state and the cleanup can all call this for one charge.
        if (heroPosRef) hero().transform().SetPosition(*std::exchange(heroPosRef, std::nullopt));
    }

    DERIVED_FIELDS(ActivatedAbility, knockbackDistance, damageRadiusOnZ, boneOffsetOnX, maxZombiesImpaled,
                   bloodParticles, timeStepSize)

private:
    static constexpr float kSeconds = 5;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAbility(); }

    // Runs until StopAbility.
    Routine Joust() {
        const BoneRef rearBone = hero().skeleton->GetBone("base_dummy");
        const BoneRef tipBone = hero().skeleton->GetBone("tip_dummy");
        for (float sinceScan = 0;; sinceScan += Time::delta()) {
            const Vec3 rear = rearBone.worldPosition();
            const Vec3 tip = tipBone.worldPosition();
            if (sinceScan > timeStepSize && SkillUtils::IsLearnt(*this, AbilityId::HeroAbility)) {
                // Subtracted and not set to 0, so the surplus counts towards the next scan. At
                // 0.03 seconds a frame the first scan comes at 0.12 and leaves 0.02. One frame
                // makes at most one scan.
                sinceScan -= timeStepSize;
                StrikeBehind(tip - Vec3(boneOffsetOnX, 0, 0));
            }
            // Done in every frame and not only at scans, so the bodies move with the lance. They
            // are centred on its middle, brought down to the ground. The two bones must be apart,
            // or there is no direction to normalize.
            impaledZombies.LineUp(*this, Ground::Flat((rear + tip) / 2.0f), glm::normalize(tip - rear),
                                  maxZombiesImpaled);
            co_await NextFrame();
        }
    }

    void StrikeBehind(Vec3 point) {
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), damage, point, {0, 1, 0}, RagdollDamageHint::Ability);
        // One roll per scan, shared by all the zombies that this scan strikes.
        const bool stuns = SkillUtils::IsLearnt(*this, AbilityId::AbilityPowerModifier) &&
                           SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            // The dead are left out before Strike, so that a corpse cannot use up the outright
            // kill of the first victim.
            if (!zombie || zombie->IsDead() || struckZombies.Contains(zombie)) continue;
            const Vec3 position = zombie->transform().position();
            // With the tip at x = 40 and an offset of -3, zombies below x = 43 are struck, however
            // far behind the tip, if their z is within the band.
            if (position.x >= point.x || std::abs(position.z - point.z) >= damageRadiusOnZ) continue;
            Strike(*zombie, hit);
            PlayParticlesInstant(bloodParticles, position);
            if (stuns)
                zombie->ApplyDebuffStates(ZombieDebuff::Stunned, NodeDuration(AbilityId::AbilityPowerModifier), &hero(),
                                          0);
        }
    }

    void Strike(Zombie& zombie, const DamageInformation& hit) {
        // Must be read before the zombie is added, or no one would ever be first. StopAbility
        // empties the list, so each charge has its own first victim.
        const bool isFirst = struckZombies.empty();
        struckZombies.push_back(&zombie);
        // Compared before the hit lowers currentHp. A blow of 100 skewers a zombie with 99 left,
        // but throws one with exactly 100 aside.
        if (isFirst || hit.damage > zombie.currentHp) {
            impaledZombies.Add(zombie);
        } else {
            const Vec3 away = Ground::Direction(hero().transform().position(), zombie.transform().position());
            zombie.Knockback(away, &hero(), 0, knockbackDistance);
        }
        // The first victim dies without taking the hit, so its health does not matter.
        if (isFirst) return zombie.QueueDieByHeroInstantly(&hero());
        zombie.Hit(hit);
    }

    float knockbackDistance = 20;
    float damageRadiusOnZ = 32.5f;
    // Taken off the tip's x, so below 0 the lance strikes ahead of it.
    float boneOffsetOnX = -3;
    // Given to LineUp in each frame. Strike adds victims without looking at this limit.
    int maxZombiesImpaled = 3;
    Ref<GameObject> bloodParticles;
    float timeStepSize = 0.1f;
    ImpaledZombies impaledZombies;
    List<SpawnRef<Zombie>> struckZombies;
    // Her own place, while she is away from it.
    std::optional<Vec3> heroPosRef;
    bool secondTrigger = false;
};

class BuckinghamAbilityState : public AbilityState<BuckinghamActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        ability().StopAbility();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "ABILITY_FX_01_BUCKINGHAM") ability().StartAbility();
        // May come before the state ends; the second stop in End then finds her already back in
        // place.
        if (event.name == "FIRE_END") ability().StopAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> BuckinghamActivatedAbility::CreateState() {
    return std::make_unique<BuckinghamAbilityState>(hero());
}

REGISTER_COMPONENT(BuckinghamActivatedAbility)
