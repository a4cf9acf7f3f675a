/*
 * Multiplies a zombie's current health by one factor and later divides what is left by the same
 * factor. DebuffAllZombies cuts the whole wave in passes and gives the health back when its time
 * is up, while HalveInTurn spreads the cuts over frames and leaves that to RestoreHealth. Both go
 * through Cut, which notes in affectedZombies who is owed health. The reduction must stay the same
 * while that list has entries.
 */
#include "abilities/curses/HealthCut.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/Skill.h"

namespace {

// Keeps 1 - healthReduction above 0, since GiveBack divides by it.
constexpr float kMostReduction = 0.999f;
constexpr float kHalf = 0.5f;
constexpr float kSecondsPerTurn = 1.0f / 60;

bool IsAlive(const Zombie* zombie) {
    return zombie && !zombie->IsDead();
}

// A body that is used again while the list is walked drops out of it.
List<SpawnRef<Zombie>> WaveNow() {
    List<SpawnRef<Zombie>> wave;
    for (Zombie* zombie : LevelManager::instance()->activeZombies) wave.push_back(zombie);
    return wave;
}

void ShowCut(const ActivatedAbility& owner, Zombie& zombie) {
    zombie.Hit(DamageInformation(1, &owner.hero(), Vec3(0), Vec3(0)));
}

}  // namespace

void HealthCut::Start(ActivatedAbility& owner, float reduction, float seconds, float betweenPasses) {
    // Has to come before the new reduction is stored. A zombie halved earlier must be scaled by 2,
    // and a new reduction of 0.2 would scale it by only 1.25.
    RestoreHealth();
    healthReduction = std::clamp(reduction, 0.0f, kMostReduction);
    debuffZombies = owner.StartRoutine(DebuffAllZombies(owner, seconds, betweenPasses));
}

void HealthCut::RollTalent(ActivatedAbility& owner, const SkillTreeNode* talent) {
    if (!talent || talent->currentLevel == 0 || !SkillUtils::Roll(talent->GetCurrentChance())) return;
    float multiplier = 1;
    Skill::CheckTeamConditionForNode(*talent, multiplier);
    // A value of 30 with a multiplier of 1.5 cuts 0.45 of the health.
    Start(owner, talent->GetCurrentValue() / 100 * multiplier, talent->GetCurrentDuration());
}

void HealthCut::StartHalving(ActivatedAbility& owner, std::function<void(Zombie&)> beforeHit) {
    RestoreHealth();
    healthReduction = kHalf;
    debuffZombies = owner.StartRoutine(HalveInTurn(owner, std::move(beforeHit)));
}

void HealthCut::RestoreHealth() {
    debuffZombies.Stop();
    GiveBack();
}

Routine HealthCut::DebuffAllZombies(ActivatedAbility& owner, float seconds, float betweenPasses) {
    float nextPass = 0;
    for (float elapsedTime = 0; elapsedTime <= seconds; elapsedTime += Time::delta()) {
        if (elapsedTime >= nextPass) {
            // Counted from this frame and not from the planned time, so a long frame does not make
            // passes pile up.
            nextPass = elapsedTime + betweenPasses;
            for (Zombie* zombie : WaveNow()) {
                if (IsAlive(zombie) && Cut(*zombie)) ShowCut(owner, *zombie);
            }
        }
        co_await NextFrame();
    }
    // Reached only when the time runs out. If the routine is stopped, RestoreHealth gives the
    // health back instead.
    GiveBack();
}

Routine HealthCut::HalveInTurn(ActivatedAbility& owner, std::function<void(Zombie&)> beforeHit) {
    while (owner.status == AbilityStatus::ACTIVE) {
        float wait = 0;
        for (Zombie* zombie : WaveNow()) {
            if (!IsAlive(zombie)) continue;
            if (Cut(*zombie)) {
                beforeHit(*zombie);
                ShowCut(owner, *zombie);
            }
            // Each turn owes 1/60 second and each frame pays its own length. At 30 frames a second
            // the first wait ends at -1/60, the next turn brings it to 0 and costs no frame, so
            // two zombies are handled per frame.
            for (wait += kSecondsPerTurn; wait > 0; wait -= Time::delta()) co_await NextFrame();
        }
        co_await Seconds(kSecondsBetweenPasses);
    }
}

bool HealthCut::Cut(Zombie& zombie) {
    affectedZombies.RemoveIf([](const Zombie* affected) { return !IsAlive(affected); });
    if (affectedZombies.Contains(&zombie)) return false;
    zombie.currentHp *= 1 - healthReduction;
    affectedZombies.push_back(&zombie);
    return true;
}

void HealthCut::GiveBack() {
    for (Zombie* zombie : affectedZombies) {
        // A zombie cut from 80 to 40 and then hurt down to 30 goes back to 60, so the 10 damage
        // counts as 20.
        if (IsAlive(zombie)) zombie->currentHp = zombie->currentHp / (1 - healthReduction);
    }
    // With the list empty, a second call scales nobody again.
    affectedZombies.clear();
}
