#include "rewards/chests/DropItem.h"

#include "core/util/CommonUtils.h"
#include "engine/base/Random.h"

namespace {

constexpr int kShortCycle = 20;
constexpr int kLongCycle = 100;

}  // namespace

int DropItem::GetRollsToReset(double chance) {
    const int whole = Math::TruncateToInt(chance);
    if (chance < 1 && chance != whole) return Math::TruncateToInt(100 / chance);
    return whole % (100 / kShortCycle) == 0 ? kShortCycle : kLongCycle;
}

int DropItem::GetDropsInACycle(double chance) {
    return Math::RoundToInt(GetRollsToReset(chance) * chance / 100);
}

void DropItem::AddChance(std::shared_ptr<Reward> reward, double chance) {
    candidates.push_back({std::move(reward), chance});
}

std::shared_ptr<Reward> DropItem::GetNextDrop() {
    if (candidates.empty()) return nullptr;
    Candidate& drawn = Choose();
    ++drawn.history.drops;
    for (Candidate& each : candidates) {
        ++each.history.rolls;
        if (each.rollsLeft() <= 0 && each.owed() <= 0) each.history = {};
    }
    return drawn.reward;
}

DropItem::Candidate& DropItem::Choose() {
    OrderedMap<Candidate*, double> pool;
    for (Candidate& each : candidates) {
        if (each.owed() < 1) continue;
        if (each.rollsLeft() <= each.owed()) return each;
        pool.Add(&each, each.chance);
    }
    if (pool.empty()) {
        for (Candidate& each : candidates) pool.Add(&each, each.chance);
    }
    return *CommonUtils::GetObjectFromChancesInDictionary(pool);
}

bool DropItem::GuaranteeBonus(RewardType type, const List<std::string>& tags, int nbRolls) {
    const int found = candidates.FindIndex(
        [&](const Candidate& each) { return each.reward->rewardType == type && each.reward->tags == tags; });
    if (found < 0) return false;
    Candidate& bonus = candidates[found];
    for (Candidate& each : candidates) {
        if (&each != &bonus) each.history = {};
    }

    const bool endsInTime = bonus.rollsLeft() <= nbRolls;
    const int cycle = GetRollsToReset(bonus.chance);
    if (endsInTime && bonus.owed() >= 1) return true;
    if (nbRolls >= cycle) {
        bonus.history = {};
    } else if (!endsInTime) {
        bonus.history = {.drops = Random::Range(0, GetDropsInACycle(bonus.chance)), .rolls = cycle - nbRolls};
    } else if (bonus.owed() == 0) {
        bonus.history.drops = std::max(bonus.history.drops - 1, 0);
    }
    return true;
}
