#pragma once

#include <string_view>

// What the analytics and attribution services call things. Each look-up gives the empty text for what it does not know.
namespace AnalyticsNames {

std::string_view MilestoneToken(std::string_view milestone);
// The attribute that holds a wallet item's balance, in the state "player" or else in "stats".
std::string_view PlayerBalance(std::string_view itemId);
std::string_view StatsBalance(std::string_view itemId);

}  // namespace AnalyticsNames
