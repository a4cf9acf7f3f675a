#pragma once

#include <functional>

#include "engine/scene/Component.h"

class ActivatedAbility;
class SkillTreeNode;
class Zombie;

// Takes a share of every zombie's health for a while. What a survivor has left is scaled up again at the end, so the
// damage done meanwhile counts for more. Each zombie is cut once, and takes a hit of 1 that shows it.
// Starting a cut ends the one that runs. Its owner calls RestoreHealth when it is destroyed.
class HealthCut {
public:
    static constexpr float kSecondsBetweenPasses = 0.5f;

    // For that long, whether or not the ability stays active. The reduction is a fraction, and never quite all.
    // With no time between passes, newcomers are looked for in every frame.
    void Start(ActivatedAbility& owner, float reduction, float seconds, float betweenPasses = kSecondsBetweenPasses);
    // With the talent's chance: by its value, times its team multiplier, for its duration.
    void RollTalent(ActivatedAbility& owner, const SkillTreeNode* talent);
    // Halves sixty zombies a second until RestoreHealth. `beforeHit` gets each as it is halved.
    void StartHalving(ActivatedAbility& owner, std::function<void(Zombie&)> beforeHit);
    // Ends the cut.
    void RestoreHealth();

private:
    Routine DebuffAllZombies(ActivatedAbility& owner, float seconds, float betweenPasses);
    Routine HalveInTurn(ActivatedAbility& owner, std::function<void(Zombie&)> beforeHit);
    // False for one that is cut already.
    bool Cut(Zombie& zombie);
    void GiveBack();

    float healthReduction = 0;
    List<SpawnRef<Zombie>> affectedZombies;
    RoutineHandle debuffZombies;
};
