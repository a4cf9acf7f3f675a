#pragma once

#include "rewards/model/Reward.h"

// One slot of a chest. It deals like a deck of cards rather than by independent chances: from each reward's chance
// follow a cycle of rolls and a quota of drops, and the reward drops exactly its quota in every cycle. Chances are in
// percent, and the order of the rewards breaks every tie.
class DropItem {
public:
    // What has happened in the reward's current cycle.
    struct History {
        bool operator==(const History&) const = default;

        int drops = 0;
        int rolls = 0;
    };
    struct Candidate {
        int owed() const { return GetLeftToDrop(chance, history.drops); }
        int rollsLeft() const { return GetRollsLeftToReset(chance, history.rolls); }

        std::shared_ptr<Reward> reward;
        double chance = 0;
        History history;
    };

    static int GetRollsToReset(double chance);
    static int GetDropsInACycle(double chance);
    static int GetRollsLeftToReset(double chance, int rollsSoFar) { return GetRollsToReset(chance) - rollsSoFar; }
    static int GetLeftToDrop(double chance, int dropsSoFar) { return GetDropsInACycle(chance) - dropsSoFar; }

    void AddChance(std::shared_ptr<Reward> reward, double chance);
    // Null for an empty slot.
    std::shared_ptr<Reward> GetNextDrop();
    // Arranges that this reward drops within so many draws. False when the slot does not hold it.
    bool GuaranteeBonus(RewardType type, const List<std::string>& tags, int nbRolls);

    List<Candidate> candidates;

private:
    Candidate& Choose();
};
