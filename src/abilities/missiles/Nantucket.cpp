/*
 * Throws a rolled number of harpoons, one per loop of the animation, and runs a Move routine for
 * each. On its way a routine asks CatchTimer when to look for zombies, hangs those near the tip on
 * its own list, and deals damage through CutThoseNear. The list impaledZombiesGlobal is shared by
 * the harpoons and keeps a zombie from being caught twice, while the excluded list belongs to one
 * harpoon. CleanupAbility ends the routines, destroys the harpoons and empties the shared list.
 */
#include "abilities/missiles/Cutting.h"
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/ZombieLists.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Throws up to three harpoons, which fly level, carry the zombies that they meet to the edge of the field, and hold
// them there stunned.
class NantucketActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        // Reckons with the most throws once the talent counts, though the roll may give two. With
        // a 1.2 s animation and 3 s of harpoon time that is 3 * 1.2 + 3 = 6.6 s.
        const float throws = NodeValue(AbilityId::AbilityPowerModifier) == 0 ? 1 : kMostThrows;
        const std::string& name = hero().GetComponentInChildren<HeroAnimations>()->activatedAbility;
        return throws * hero().skeleton->FindAnimation(name)->duration() + totalHarpoonTime;
    }

    void SetNumberOfThrows() {
        const float chance = NodeValue(AbilityId::AbilityPowerModifier);
        // At a chance of 30 a won roll gives three throws and a lost one two; a chance of 0 gives
        // a single throw without rolling.
        numberOfThrows = chance <= 0 ? 1 : SkillUtils::Roll(chance) ? kMostThrows : 2;
    }

    // Counts a throw down.
    bool CanThrowAnother() { return --numberOfThrows > 0; }

    void ThrowHarpoon() {
        const Vec3 start = hero().skeleton->GetBone(heroRangedBoneName).worldPosition();
        Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, true);
        target.y = start.y;
        const Ref<GameObject> harpoon = spawnedHarpoons.emplace_back(Spawn(*harpoonTemplate, start));
        // Turned in local space on the child, so LookAt on the parent keeps this offset.
        harpoon->GetComponentInChildren<SpriteRenderer>()->transform().SetLocalEulerAngles({0, -90, 0});
        harpoon->transform().LookAt(target);
        StartRoutine(Move(harpoon, Ground::Direction(start, target)));
    }

    DERIVED_FIELDS(ActivatedAbility, harpoonTemplate, tipRadius, speed, totalHarpoonTime, offsetForInPlayAreaScale,
                   maxZombiesImpaled, heroRangedBoneName, bloodParticles)

private:
    static constexpr int kMostThrows = 3;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        StopAllRoutines();
        // The member is emptied before the first Destroy, so a second cleanup finds no harpoon to
        // destroy again.
        for (GameObject* harpoon : std::exchange(spawnedHarpoons, {})) Destroy(harpoon);
        impaledZombiesGlobal.Clear();
    }

    Routine Move(Ref<GameObject> harpoon, Vec3 direction) {
        const Transform& trail = harpoon->Find("Trail")->transform();
        const float length = glm::distance(trail.position(), harpoon->Find("tip_dummy")->transform().position());
        // For a harpoon 1.5 long the default scale looks 9 units ahead.
        const Vec3 lookAhead = direction * length * offsetForInPlayAreaScale;
        Vec3 trailPoint = Ground::Flat(trail.position());
        ImpaledZombies impaled;
        List<SpawnRef<Zombie>> excludedZombies;
        CatchTimer catchTimer;
        bool flies = true;
        for (float elapsed = 0; elapsed <= totalHarpoonTime && harpoon; elapsed += Time::delta()) {
            // At speed 200 and 1/60 s a frame, one step is about 3.3 units, and the three frames
            // between two looks cover 10, twice the default tipRadius. A faster harpoon or a
            // smaller radius leaves gaps along the path.
            const Vec3 position = harpoon->transform().position() + direction * speed * Time::delta();
            if (flies && LevelManager::instance()->IsInPlayArea(position + lookAhead)) {
                // Read before the move, and no longer updated once the harpoon stops, which fixes
                // the line of zombies in place.
                trailPoint = Ground::Flat(trail.position());
                harpoon->transform().SetPosition(position);
                // Damage comes only with a new catch, and after Impale has finished walking
                // activeZombies.
                if (catchTimer.IsDue() && Impale(position, impaled)) DamageEnemies(position, excludedZombies);
            } else if (std::exchange(flies, false)) {
                BackgroundChooser::TempAttach(harpoon);
            }
            // Goes on after the harpoon has stopped: this is what holds the zombies for the rest
            // of totalHarpoonTime.
            impaled.LineUp(*this, trailPoint, direction, maxZombiesImpaled);
            co_await NextFrame();
        }
    }

    // Returns whether it caught any. A zombie hangs on one harpoon only.
    bool Impale(Vec3 tip, ImpaledZombies& impaled) {
        bool caught = false;
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            if (zombie->IsDead() || impaledZombiesGlobal.Contains(*zombie)) continue;
            if (Ground::Distance(tip, zombie->transform().position()) >= tipRadius) continue;
            impaledZombiesGlobal.Add(*zombie);
            impaled.Add(*zombie);
            caught = true;
        }
        return caught;
    }

    void DamageEnemies(Vec3 origin, List<SpawnRef<Zombie>>& excludedZombies) {
        // A node value of 150 makes 1.5 times the base damage.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        CutThoseNear(*this, SkillUtils::AbilityHit(hero(), damage, origin, {0, 1, 0}, RagdollDamageHint::Ability),
                     tipRadius, bloodParticles, excludedZombies);
    }

    Ref<GameObject> harpoonTemplate;
    float tipRadius = 5;
    float speed = 200;
    float totalHarpoonTime = 3;
    // It stops this many of its lengths short of the field's edge.
    float offsetForInPlayAreaScale = 6;
    int maxZombiesImpaled = 6;
    std::string heroRangedBoneName = "hand23";
    Ref<GameObject> bloodParticles;
    List<Ref<GameObject>> spawnedHarpoons;
    ImpaledZombies impaledZombiesGlobal;
    int numberOfThrows = 0;
};

// Her throw loops, once for each harpoon.
class NantucketAbilityState
    : public BeginAndFireState<NantucketActivatedAbility, &NantucketActivatedAbility::SetNumberOfThrows,
                               &NantucketActivatedAbility::ThrowHarpoon> {
public:
    using BeginAndFireState::BeginAndFireState;

    void Begin(HeroState* lastState) override {
        BeginAndFireState::Begin(lastState);
        trackEntry->onComplete.Add({this, &NantucketAbilityState::OnAnimationComplete});
    }

    void End(HeroState* nextState) override {
        // Taken off before the base End runs, while trackEntry is still at hand; the check allows
        // for a null entry.
        if (trackEntry) trackEntry->onComplete.Remove({this, &NantucketAbilityState::OnAnimationComplete});
        BeginAndFireState::End(nextState);
    }

private:
    void OnAnimationComplete(TrackRef) override {
        // With three throws the count goes 2, 1, 0 as the loops complete, so the state is left
        // after the third.
        if (!ability().CanThrowAnother()) _hero->ChangeToDefaultState();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> NantucketActivatedAbility::CreateState() {
    return std::make_unique<NantucketAbilityState>(hero());
}

REGISTER_COMPONENT(NantucketActivatedAbility)
