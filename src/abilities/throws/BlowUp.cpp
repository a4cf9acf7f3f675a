/*
 * A use clears the old mines and plants one to four new ones, each run by its own routine. The
 * routine slides the mine into place, waits until it is armed, and then checks for zombies every
 * half second until one is near or the time is up. A mine that goes off damages the area and may
 * scatter further mines, which behave the same but scatter none themselves. The list of mines lets
 * a new use or a moving background remove them all, along with their routines.
 */
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/base/Random.h"
#include "engine/tween/Animator.h"
#include "engine/tween/Curve.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"
#include "ui/sound/SoundManager.h"

// Plants mines, which outlast the use: each lies until it goes off or expires, she plants again, or the squad moves on.
class BlowUpActivatedAbility : public ActivatedAbility {
public:
    static constexpr char kEvent[] = "ABILITY_FX_01_OMAHA";

    void ThrowMines() {
        // Has to come before the planting, because it stops every routine of the ability and would
        // halt the new mines as well.
        DestroyOldMines();
        for (int mines = GetNumberOfMines(); mines > 0; --mines) PlantMine(ChooseSpot(), false);
    }

    DERIVED_FIELDS(ActivatedAbility, mineTemplate, appearanceParticles, explosionParticles, mineExplosionRange,
                   mineDetectionRange, mineSecondsToExpire, horizontalCurve, verticalCurve)

private:
    static constexpr float kNearestX = -5;
    // The part of the road's width that gets mines.
    static constexpr Vec2 kLanes{0.2f, 0.8f};
    // From a mine's object to its middle on the ground.
    static constexpr Vec3 kToCentre{0, 0, 2};
    static constexpr Vec3 kRise{0, 1, 0};
    static constexpr Vec2 kClusterSpread{4, 12};
    static constexpr float kPlacingSeconds = 0.5f;
    static constexpr float kSecondsBetweenChecks = 0.5f;

    void OnStart() override {
        ActivatedAbility::OnStart();
        NotificationCenter::AddObserver({this, &BlowUpActivatedAbility::BackgroundAdvanced}, "BackgroundStartedMoving");
    }

    void OnDestroy() override {
        // Matches the registration in OnStart. Without it the notification could still be sent to
        // a destroyed object.
        NotificationCenter::RemoveObserver({this, &BlowUpActivatedAbility::BackgroundAdvanced},
                                           "BackgroundStartedMoving", true);
        ActivatedAbility::OnDestroy();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void BackgroundAdvanced(const Notification&) { DestroyOldMines(); }

    static float GetMineActivationTime() { return 3; }

    int GetNumberOfMines() const {
        // She leaves herself out, so her own tags don't earn the extra mine.
        const bool hasFighter = std::ranges::any_of(
            Party(), [this](const Hero* member) { return member != &hero() && member->data->Tags().Contains("DPS"); });
        int mines = 1;
        // The three rolls are independent, which gives 1 to 4 mines. The last is made only if
        // another member of the party has the tag.
        if (SkillUtils::Roll(NodeValue(AbilityId::HeroAbility))) ++mines;
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2))) ++mines;
        if (hasFighter && SkillUtils::Roll(NodeSecondaryValue(AbilityId::AbilityPowerModifier3))) ++mines;
        return mines;
    }

    // The first talent's total is a plain factor.
    GVNumber GetMineDamage() const {
        // Without the first talent's node the share is 100 percent. With a base of 100, a share of
        // 150 percent and a total of 0.2, the damage is 100 * 1.5 * 1.2 = 180.
        const float percent = GetNode(AbilityId::HeroAbility) ? NodeSecondaryValue(AbilityId::HeroAbility) : 100;
        return GetBaseAbilityDamage(nullptr) * (percent / 100) * (1 + Total(AbilityId::AbilityPowerModifier));
    }

    Vec3 ChooseSpot() const {
        const LevelManager& level = *LevelManager::instance();
        const float along = horizontalCurve.Evaluate(Random::Value());
        // Squeezes the curve's result into the middle of the road: 0 becomes 0.2, 0.5 stays 0.5
        // and 1 becomes 0.8, so mines keep away from both edges.
        const float across = Math::Lerp(kLanes.x, kLanes.y, verticalCurve.Evaluate(Random::Value()));
        return {Math::Lerp(kNearestX, level.minPositionForTarget, along), 0,
                Math::Lerp(level.spawnPointDownOffset, level.spawnPointUpOffset, across) + level.spawnPoint.z};
    }

    void DestroyOldMines() {
        // The routines stop first, so that none of them goes on working with a mine removed below.
        StopAllRoutines();
        // The exchange empties the list before the removal starts. Entries may be null by now, and
        // Remove passes over those.
        for (GameObject* mine : std::exchange(allMines, {})) Remove(mine);
    }

    static void Remove(GameObject* mine) {
        if (!mine) return;
        // Switched off first, so the mine is out of play even if its destruction takes effect
        // later.
        mine->SetActive(false);
        Destroy(mine);
    }

    void PlantMine(Vec3 spot, bool cluster) {
        // Listed before its routine starts, so the mine can be cleared away at any stage, even
        // while it is sliding into place.
        const Ref<GameObject> mine = allMines.emplace_back(Spawn(*mineTemplate, spot));
        mine->SetName(cluster ? "C_Mine" : "Mine");
        BackgroundChooser::TempAttach(mine);
        AbilityManager::instance()->Show(mine);
        PlayParticlesInstant(appearanceParticles, spot + kToCentre);
        StartRoutine(Move(mine, spot, cluster));
    }

    // The scenery may take the mine with it at any wait.
    Routine Move(Ref<GameObject> mine, Vec3 spot, bool cluster) {
        // The time over its limit gives the blend factor: at 0.25 of 0.5 seconds the mine is
        // halfway. The loop also ends when the mine is gone, and the steps after it cope with a
        // null mine.
        for (float t = 0; t <= kPlacingSeconds && mine; t += Time::delta()) {
            mine->transform().SetPosition(glm::mix(spot + Arc::kTowardCamera, spot + kRise, t / kPlacingSeconds));
            co_await NextFrame();
        }
        Animate(mine, "new_mine");
        // No check is made during this wait, so zombies can walk over the mine for three seconds
        // without setting it off.
        co_await Seconds(GetMineActivationTime());

        Animate(mine, "new_mine_active");
        // Counts the checks and not the real time: with a limit of 15 there are at most 31, at 0,
        // 0.5 and so on up to 15.
        for (float armed = 0; armed <= mineSecondsToExpire && mine; armed += kSecondsBetweenChecks) {
            // Leaves the routine here, as DetonateMine removes the mine itself and the reference
            // must not be used afterwards.
            if (IsZombieNear(*mine)) co_return DetonateMine(*mine, cluster);
            co_await Seconds(kSecondsBetweenChecks);
        }
        Remove(mine);
    }

    static void Animate(const GameObject* mine, std::string_view clip) {
        if (const Ref<Animator> animator = mine ? mine->GetComponent<Animator>() : nullptr) animator->Play(clip);
    }

    bool IsZombieNear(const GameObject& mine) const {
        const Vec3 centre = mine.transform().position() + kToCentre;
        return std::ranges::any_of(LevelManager::instance()->activeZombies, [&](const Zombie* zombie) {
            // Measured to the zombie's edge: one 14 away with a radius of 3 has a gap of 11, which
            // is below 12 and sets the mine off.
            return Ground::Distance(centre, zombie->transform().position()) - zombie->radius < mineDetectionRange;
        });
    }

    void DetonateMine(GameObject& mine, bool cluster) {
        // Copied before the mine is removed, since everything below needs the place and can no
        // longer ask the mine.
        const Vec3 spot = Ground::Flat(mine.transform().position());
        Remove(&mine);
        // Mines from a cluster don't scatter again, which ends the chain after one generation.
        if (!cluster) ScatterCluster(spot);
        PlayParticlesInstant(explosionParticles, spot + kToCentre);
        SoundManager::instance()->PlaySound("ability_blast");
        DamageInformation blast =
            SkillUtils::AbilityHit(hero(), GetMineDamage(), spot + kToCentre, Vec3(0), RagdollDamageHint::Explosion);
        blast.sourceWeapon = hero().rangedWeapon.get();
        // The blast range is separate from the detection range and larger by default, 30 against
        // 12, so zombies that were too far away to trigger the mine are hit too.
        DamageManager::instance()->DealDamageAoE(blast, mineExplosionRange);
    }

    void ScatterCluster(Vec3 spot) {
        const AbilityId talent = AbilityId::AbilityPowerModifier4;
        if (!SkillUtils::Roll(Total(talent))) return;
        // The same talent gives both the chance above and the number here. The number is cut to a
        // whole one: 2.7 plants two mines, and anything below 1 plants none.
        const float count =
            SkillsManager::GetTotalSkillValue(&hero(), talent, nullptr, GameMode::Global, true).ToFloat_Unsafe();
        for (int mines = static_cast<int>(count); mines > 0; --mines) {
            // The direction is made flat after it is normalised, which can shorten it. A mine may
            // therefore land nearer than the distance drawn between 4 and 12.
            const Vec3 direction = Math::Normalized(Random::InsideUnitSphere());
            PlantMine(spot + Ground::Flat(direction) * Random::Range(kClusterSpread.x, kClusterSpread.y), true);
        }
    }

    Ref<GameObject> mineTemplate;
    Ref<GameObject> appearanceParticles;
    Ref<GameObject> explosionParticles;
    float mineExplosionRange = 30;
    float mineDetectionRange = 12;
    // Counted from the arming and not from the planting. With half a second of placing and three
    // of waiting, a mine that meets nobody lies for about 18.5 seconds.
    float mineSecondsToExpire = 15;
    // Each turns a uniform draw into a place: along the road, and across it.
    Curve horizontalCurve;
    Curve verticalCurve;
    // Holds planted and scattered mines alike. Those that go off or expire are not taken out, and
    // their entries stay until the next clearing.
    List<Ref<GameObject>> allMines;
};

class BlowUpAbilityState : public EventForwardingState<BlowUpActivatedAbility, &BlowUpActivatedAbility::ThrowMines> {
public:
    using EventForwardingState::EventForwardingState;

    void Begin(HeroState* lastState) override {
        EventForwardingState::Begin(lastState);
        // Aims on entry, ahead of the animation event that plants the mines.
        AimForThrow(*_hero);
    }
};

std::unique_ptr<ActivatedAbilityHeroState> BlowUpActivatedAbility::CreateState() {
    return std::make_unique<BlowUpAbilityState>(hero());
}

REGISTER_COMPONENT(BlowUpActivatedAbility)
