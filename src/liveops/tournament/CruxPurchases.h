#pragma once

#include "liveops/tournament/CruxInfo.h"
#include "rewards/model/Reward.h"

// What a player who has joined the tournament can buy. Whatever is refused takes nothing.
namespace Crux {

// The day's free round, or else a ticket, or else sugarloaves.
RushType GetRushRoundPrice();
bool CanPayForRound(RushType price);
// Also counts the round.
bool PayForRound(RushType price);

// Pays for a round and grants, with no fight, what the last run dropped. Empty when it is refused.
RewardList Rush(RushType price);
// What that would grant.
RewardList RushRewards();

bool BuyUpgrade(UpgradeType type);

}  // namespace Crux
