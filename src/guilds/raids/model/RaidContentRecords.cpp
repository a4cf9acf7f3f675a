#include "guilds/raids/model/RaidContentRecords.h"

#include "engine/base/Math.h"

int RewardCashInterval::CashOf(int raidCash) const {
    return Math::FloorToInt(percentage * static_cast<float>(raidCash) / 100);
}

int RewardCashInterval::CashForRank(const List<RewardCashInterval>& intervals, int raidCash, int rank) {
    for (const RewardCashInterval& interval : intervals) {
        if (interval.start <= rank && rank <= interval.end) return interval.CashOf(raidCash);
    }
    return 0;
}
