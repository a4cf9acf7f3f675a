/*
 * Runs a bombing flight in which the animation moves the hero and the code follows one of his
 * bones. A fire event calls StartAbility, which moves him to the middle of the road and starts the
 * dropping routine; OnUpdate keeps the bone's position and heading up to date for it. Each present
 * then falls in a routine of its own, rolls for bleeding and explodes. The state adjusts the speed
 * of the looping flight to the time that is left, while OnUpdate steers him back to his own row,
 * and StopAbility ends the dropping and restores his position.
 */
#include "abilities/allies/ExplodingToys.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/AbilityId.h"

// Flies to and fro over the road, and drops presents that explode. A talent may make their victims bleed.
class SantaClausActivatedAbility : public ExplodingToysAbility {
public:
    SantaClausActivatedAbility() : ExplodingToysAbility(3, 50) {}

    float GetBaseDurationTime() const override {
        // A node value of 6 gives 7 s, and without the node there is no duration at all.
        return GetNode(AbilityId::HeroAbility) ? NodeValue(AbilityId::HeroAbility) + 1 : 0;
    }

    void StartAbility() {
        const Vec3 place = hero().transform().position();
        // Saved only when empty: on a second fire event in the same use he is already in the
        // middle of the road, and that place must not become his home.
        if (!heroPosRef) heroPosRef = place;
        hero().transform().SetPosition({place.x, place.y, HeroesManager::instance()->GetZAxisCenter()});
        dropBonePosReference = dropBone.worldPosition();
        reverseDropOnXReference = false;
        // Ends an earlier dropping routine first, so that two never drop side by side.
        dropPresents.Stop();
        dropPresents = StartRoutine(DropExplodingPresents());
    }

    void StopAbility() {
        dropPresents.Stop();
        if (heroPosRef) hero().transform().SetPosition(*std::exchange(heroPosRef, {}));
        // Leaves a present that was dropped at the last moment its whole fall, with 0.1 s to
        // spare.
        CleanupAfter(totalDropTime + 0.1f);
    }

    DERIVED_FIELDS(ExplodingToysAbility, explodingPresents, dropBoneName, dropInterval, boneOffsetOnX, dropOffsetOnX,
                   dropRandomOffsetOnZ, totalDropTime, rotationSpeedZ, presentScale)

private:
    static constexpr float kDegreesPerSpin = 20;

    void OnStart() override {
        ExplodingToysAbility::OnStart();
        dropBone = hero().skeleton->FindBone(dropBoneName);
    }

    void OnUpdate() override {
        ExplodingToysAbility::OnUpdate();
        if (status != AbilityStatus::ACTIVE) return;
        // The exchange yields last frame's position while it stores the new one, so an x that goes
        // from 12 to 9 means that he is flying left.
        const Vec3 dropBonePosOld = std::exchange(dropBonePosReference, dropBone.worldPosition());
        reverseDropOnXReference = dropBonePosReference.x < dropBonePosOld.x;
        if (heroPosRef) ReturnToOwnRow();
    }

    // While he lands, at a speed that brings him there in time.
    void ReturnToOwnRow() const {
        if (activeDurationTimer > hero().activatedState->GetExitAnimationDuration()) return;
        Vec3 place = hero().transform().position();
        // Dividing by the time left, this frame included, keeps the speed even. With z 10 away,
        // frames of 0.1 s and 0.3 s left after this one, the shares are 1/4, 1/3, 1/2 and 1, and
        // the distance shrinks to 7.5, 5, 2.5 and 0.
        place.z = Math::Lerp(place.z, heroPosRef->z, Time::delta() / (activeDurationTimer + Time::delta()));
        hero().transform().SetPosition(place);
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine DropExplodingPresents() {
        // Taken once at the start, because his own z drifts back to his row towards the end while
        // the presents should stay on the road.
        const float centre = hero().transform().position().z;
        while (activeDurationTimer > 0) {
            const float heading = reverseDropOnXReference ? -1 : 1;
            // The offset turns with the heading, so at -10 a present starts behind him either way.
            // Across the road, a width of 50 spreads the presents up to 25 to each side of the
            // centre.
            const Vec3 start{dropBonePosReference.x + boneOffsetOnX * heading, dropBonePosReference.y,
                             centre + dropRandomOffsetOnZ * (Random::Value() - 0.5f)};
            const Ref<GameObject> present = SpawnToy(explodingPresents, start);
            present->GetComponentInChildren<SpriteRenderer>()->transform().SetLocalScale(Vec3(presentScale));
            // Not awaited, so the next drop does not have to wait until this present has landed.
            StartRoutine(Move(present, start, heading));
            co_await Seconds(dropInterval);
        }
    }

    // `heading` is 1 for a present dropped while flying right, and -1 for one while flying left.
    Routine Move(Ref<GameObject> present, Vec3 start, float heading) {
        const Vec3 landing{start.x + dropOffsetOnX * heading, 0, start.z};
        // The present may be destroyed during its fall, so it is tested before each step and once
        // more before the explosion.
        for (float elapsed = 0; present && elapsed <= totalDropTime; elapsed += Time::delta()) {
            const float t = elapsed / totalDropTime;
            // The square root makes the drift quick at first, and the square makes the fall speed
            // up: at half time a present has covered about 71% of its drift but has lost only a
            // quarter of its height.
            present->transform().SetPosition(
                {std::lerp(start.x, landing.x, std::sqrt(t)), start.y * (1 - t * t), start.z});
            present->transform().SetEulerAngles({0, 0, elapsed * rotationSpeedZ * kDegreesPerSpin * heading});
            co_await NextFrame();
        }
        if (!present) co_return;
        // Comes before the explosion, so that zombies which the blast is about to kill are still
        // counted.
        RollBleeding(landing);
        Explode(*present, landing, SkillUtils::ChanceIfConditionMet(*this, NodeSecondaryValue(AbilityId::HeroAbility)),
                damageRadius);
    }

    void RollBleeding(Vec3 landing) const {
        const LevelManager& battle = *LevelManager::instance();
        // Works on a copy, so the loop does not depend on changes to the active list.
        for (Zombie* zombie : List(battle.activeZombies)) {
            const Vec3 place = zombie->transform().position();
            if (zombie->IsDead() || place.x >= battle.minPositionOutsideScreen) continue;
            if (glm::distance(place, landing) > damageRadius) continue;
            // Each zombie in reach gets a roll of its own.
            if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier)))
                zombie->ApplyDebuffStates(ZombieDebuff::Bleeding, 0, &hero(), 0);
        }
    }

    List<Ref<GameObject>> explodingPresents;
    std::string dropBoneName = "ability_santaclaus";
    float dropInterval = 0.5f;
    // Along the flight: where a present starts from the bone, and how far it drifts as it falls.
    float boneOffsetOnX = -10;
    float dropOffsetOnX = -10;
    // The width of the band that they fall in.
    float dropRandomOffsetOnZ = 50;
    float totalDropTime = 1;
    float rotationSpeedZ = 10;
    float presentScale = 3;

    // Controls the dropping alone, which is why StopAbility can end it while presents are still
    // falling.
    RoutineHandle dropPresents;
    // Where this use took the hero from.
    std::optional<Vec3> heroPosRef;
    BoneRef dropBone;
    Vec3 dropBonePosReference{};
    bool reverseDropOnXReference = false;
};

class SantaClausAbilityState
    : public LandingInTime<FireForwardingState<SantaClausActivatedAbility, &SantaClausActivatedAbility::StartAbility>> {
public:
    using LandingInTime::LandingInTime;

    void Update(float dt) override {
        LandingInTime::Update(dt);
        // The flight is the looping track; a track that does not loop keeps its own speed.
        if (trackEntry->loop) trackEntry->timeScale *= pace;
    }

    void End(HeroState* nextState) override {
        LandingInTime::End(nextState);
        ability().StopAbility();
    }

private:
    // How much of a flight is over when he is back, and has yet to turn round for the next.
    static constexpr float kHomeAt = 0.92f;

    void PerformAbilityLogic(int step) override {
        if (step == 0) return;
        // With 7 s left, an exit of 1 s and a flight of 2.5 s, there is time for 2.4 flights. That
        // rounds to 2, and 1.92 / 2.4 sets a pace of 0.8, which ends the time at 92% of the second
        // flight. The minimum of 1 keeps the pace positive when less than half a flight would fit.
        // Some time must be left beyond the exit animation, as the result is divided by it.
        const float flights = (ability().GetActiveTimeLeft() - GetExitAnimationDuration()) / trackEntry->duration();
        pace = (std::max(std::round(flights), 1.0f) - 1 + kHomeAt) / flights;
    }

    // Of the flight, so that he is on his way home when the use ends.
    float pace = 1;
};

std::unique_ptr<ActivatedAbilityHeroState> SantaClausActivatedAbility::CreateState() {
    return std::make_unique<SantaClausAbilityState>(hero());
}

REGISTER_COMPONENT(SantaClausActivatedAbility)
