#pragma once

#include <string>

#include "heroes/wallet/CurrencyValue.h"
#include "rewards/model/Reward.h"

ENUM(RandomizedOption, None, Randomized);

// One opened chest: a reward from each of its slots. They are the slots' own records, so they must be paid or shown
// before the same kind of chest is drawn again.
class Chest {
public:
    // An unknown id draws nothing.
    void DrawItems(bool randomized);
    void CollectChestItems();
    void CollectChestItems_NoClaim(SummonType type);
    std::string ToString() const;

    RewardList rewards;
    std::string chestID;
};

// The price of one chest of a summon, in each of two currencies.
struct ChestData {
    // As many whole percent as the wallet allows in the first currency, and the rest in the second.
    List<CurrencyValue> GetCostToPay() const;

    std::string chestID;
    std::string curr1;
    std::string curr2;
    int C1_Price = 0;
    int C2_Price = 0;
};
