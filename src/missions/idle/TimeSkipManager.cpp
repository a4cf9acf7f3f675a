#include "missions/idle/TimeSkipManager.h"

#include "missions/mines/MiningManager.h"

REGISTER_COMPONENT(TimeSkipManager)

namespace {

int TablePrice(int seconds) {
    if (seconds <= 0) return 0;
    const TimePriceData* below = nullptr;
    for (const auto& [index, row] : MiningManager::instance()->priceDictionary) {
        if (row.seconds < seconds) {
            below = &row;
            continue;
        }
        if (!below) return row.price;
        const float slope =
            static_cast<float>(row.price - below->price) / static_cast<float>(row.seconds - below->seconds);
        return Math::TruncateToInt(static_cast<float>(below->price) +
                                   slope * static_cast<float>(seconds - below->seconds));
    }
    return below ? below->price : 0;
}

}  // namespace

int TimeSkipManager::GetPriceForSecondsSkipped(int seconds, float customRatio) {
    return Math::TruncateToInt(static_cast<float>(std::max(-1, TablePrice(seconds))) * customRatio);
}
