/*
 * Sends out toy soldiers rank by rank from one routine, and gives each soldier a routine of its
 * own that marches it along x until it blows up near a zombie or passes the edge of the screen.
 * The hero's state starts the spawning through StartAbility and ends it through StopAbility.
 * Ending stops new ranks only; soldiers already out march on until the delayed clean-up destroys
 * them. Rank size and rank count both come from the ability's node, so the duration and the
 * spawning agree.
 */
#include "abilities/allies/ExplodingToys.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"

// Sends ranks of toy soldiers down the road, which blow up near a zombie. The ability node's value is their number, and
// what a level adds to it is the size of a rank.
class NorthPoleActivatedAbility : public ExplodingToysAbility {
public:
    NorthPoleActivatedAbility() : ExplodingToysAbility(7.5f, 40) {}

    float GetBaseDurationTime() const override {
        if (!GetNode(AbilityId::HeroAbility)) return 0;
        // The interval follows each rank, the last one too. With 3 ranks and the default interval
        // of 2 this gives 2 * 3 + 5 = 11 seconds.
        return ToySoldierSpawnInterval * static_cast<float>(WaveCount()) + kMarchSeconds;
    }

    void StartAbility() { spawnSoldiers = StartRoutine(SpawnToySoldiers()); }

    // Stops only the spawning routine. The soldiers on the road get the same march time again
    // before they are destroyed.
    void StopAbility() {
        spawnSoldiers.Stop();
        CleanupAfter(kMarchSeconds);
    }

    DERIVED_FIELDS(ExplodingToysAbility, explodingSoldiers, ToySoldierSpawnInterval, ToySoldierSpeed,
                   SpawnMaxMagnitudeOnZ, SpawnMinOffsetOnX, detectionRadius, frameIntervalForDetection)

private:
    static constexpr float kMarchSeconds = 5;
    static constexpr float kFrameSeconds = 1.0f / 60;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    int SoldiersPerWave() const {
        const SkillTreeNode* node = GetNode(AbilityId::HeroAbility);
        return node ? static_cast<int>(node->valueIncrement) : 0;
    }

    int WaveCount() const {
        const int perWave = SoldiersPerWave();
        // Whole ranks only: a value of 12 with 5 to a rank gives 2 ranks. The check also keeps a
        // missing node or a zero increment from dividing by zero.
        return perWave > 0 ? static_cast<int>(NodeValue(AbilityId::HeroAbility)) / perWave : 0;
    }

    Routine SpawnToySoldiers() {
        const int perWave = SoldiersPerWave(), waves = WaveCount();
        float front = std::numeric_limits<float>::lowest();
        for (const Hero* member : Party()) front = std::max(front, member->transform().position().x);
        const float centre = HeroesManager::instance()->GetZAxisCenter();

        for (int wave = 0; wave < waves; ++wave) {
            for (int file = 0; file < perWave; ++file) {
                // Runs from 0 to 1 across the rank. With 5 files and the default width the offsets
                // on z are -30, -15, 0, 15 and 30; a lone soldier gets 0.5, the centre.
                const float across = perWave > 1 ? static_cast<float>(file) / static_cast<float>(perWave - 1) : 0.5f;
                const Vec3 start{front + SpawnMinOffsetOnX, 0, centre + SpawnMaxMagnitudeOnZ * (2 * across - 1)};
                StartRoutine(Move(wave * perWave + file, SpawnToy(explodingSoldiers, start), start));
            }
            co_await Seconds(ToySoldierSpawnInterval);
        }
    }

    // It marches in sixtieths of a second at any frame rate, and looks round at a period of its own.
    Routine Move(int spawnIndex, Ref<GameObject> soldier, Vec3 position) {
        const float endX = LevelManager::instance()->minPositionOutsideScreen;
        // The index makes the periods differ, which spreads the searches over the frames: soldier
        // 0 looks every 30 steps and soldier 10 every 40. The lower bound keeps the modulo below
        // from dividing by zero.
        const int period = std::max(1, spawnIndex + frameIntervalForDetection);
        int step = 0;
        // Starts with one full step in hand, so that a soldier moves and looks round at once. The
        // soldier is tested again after each frame because the clean-up may have destroyed it.
        for (float unspent = kFrameSeconds; soldier && position.x < endX; unspent += Time::delta()) {
            for (; unspent >= kFrameSeconds; unspent -= kFrameSeconds) {
                position.x += ToySoldierSpeed * kFrameSeconds;
                if (step++ % period == 0 && BlowUpIfNear(*soldier, position)) co_return;
            }
            // Shows the soldier ahead by the time not yet spent, for smooth motion, while position
            // itself advances in whole steps only.
            soldier->transform().SetPosition(position + Vec3(ToySoldierSpeed * unspent, 0, 0));
            co_await NextFrame();
        }
        if (soldier) soldier->SetActive(false);
    }

    bool BlowUpIfNear(GameObject& soldier, Vec3 position) {
        const LevelManager& battle = *LevelManager::instance();
        List<Ref<Zombie>> inReach = battle.activeZombies;
        inReach.RemoveIf([&](const Zombie* zombie) {
            const Vec3 place = zombie->transform().position();
            return zombie->IsDead() || place.x >= battle.minPositionOutsideScreen ||
                   glm::distance(place, position) >= detectionRadius;
        });
        if (inReach.empty()) return false;

        // One roll decides for all zombies within the detection radius. The blast itself uses the
        // damage radius, which is wider by default.
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) {
            for (Zombie* zombie : inReach) zombie->ApplyDebuffStates(ZombieDebuff::Slowed, 0, &hero(), 0);
        }
        // The third modifier widens the blast by a percentage: 25 turns a radius of 40 into 50.
        Explode(soldier, position,
                NodeSecondaryValue(AbilityId::HeroAbility) +
                    SkillUtils::TeamConditionedValue(*this, AbilityId::AbilityPowerModifier2),
                damageRadius * (1 + NodeValue(AbilityId::AbilityPowerModifier3) / 100));
        return true;
    }

    List<Ref<GameObject>> explodingSoldiers;
    float ToySoldierSpawnInterval = 2;
    float ToySoldierSpeed = 10;
    // Half the width of a rank.
    float SpawnMaxMagnitudeOnZ = 30;
    // Ahead of the foremost hero.
    float SpawnMinOffsetOnX = 3;
    float detectionRadius = 15;
    int frameIntervalForDetection = 30;
    RoutineHandle spawnSoldiers;
};

class NorthPoleAbilityState
    : public BeginForwardingState<NorthPoleActivatedAbility, &NorthPoleActivatedAbility::StartAbility> {
public:
    using BeginForwardingState::BeginForwardingState;

    void End(HeroState* nextState) override {
        BeginForwardingState::End(nextState);
        ability().StopAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> NorthPoleActivatedAbility::CreateState() {
    return std::make_unique<NorthPoleAbilityState>(hero());
}

REGISTER_COMPONENT(NorthPoleActivatedAbility)
