#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"

class DealsShop;

// Holds the dates of a seasonal sale and its button on the map. Nothing in the game starts such a sale.
class SpecialDealsManager : public LoomSingleton<SpecialDealsManager> {
public:
    static bool CanAddSpecialDealsButton();

    // A name with "special2" in it belongs to the second sale.
    TimeSpan TimeLeftToExpire(std::string_view name) const;
    const std::string& GetRemainingTime() const { return remainingTime; }
    void SpecialDealsExpire();

    DateTime startDate, endDate, startDate2, endDate2;
    std::string remainingTime;
    Ref<GameObject> specialDealsButton;
    // While it is open.
    Ref<DealsShop> dealsShop;
};
