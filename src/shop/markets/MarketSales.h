#pragma once

#include <memory>

#include "engine/time/TimeSpan.h"

class Reward;

// What the markets and the cinema have in common.
namespace MarketSales {

// Pays a copy and shows it. A grant writes what it drew into its reward, and the ware must stay as it is advertised.
// Null when there was nothing to be had for it.
std::shared_ptr<Reward> HandOver(const Reward& ware);
void ShowInsufficientCurrencyPopup();
// Until free slots, video slots and the cinema begin again. Never negative.
TimeSpan TimeLeftInDay();

}  // namespace MarketSales
