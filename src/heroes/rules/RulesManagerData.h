#pragma once

#include <cstdint>

#include "engine/base/List.h"

// What the levels of rules cost in each currency, before discounts. Entry L buys the step from level L to the next.
struct RulesManagerData {
    List<int64_t> ruleUpgradeCosts;
    List<int64_t> ruleSilverUpgradeCosts;
    List<int64_t> ruleGoldUpgradeCosts;
};
