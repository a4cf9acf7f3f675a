#pragma once

#include <memory>

#include "heroes/wallet/CurrencyValue.h"
#include "rewards/summons/SummonType.h"

class Chest;

ENUM(ChestSummonType, eSummonOnce, eSummonTen);

// Pending(screens)
class SummonData {
public:
    SummonType summonType = SummonType::Undefined;
};

// A pull, as OnChestSummoned announces it.
struct ChestSummonInfo {
    std::shared_ptr<Chest> chest;
    // Empty for a free pull.
    List<CurrencyValue> cost;
    ChestSummonType summonType = ChestSummonType::eSummonOnce;
    const SummonData* summonData = nullptr;
};
