#include "guilds/raids/RaidRewardRows.h"

REGISTER_COMPONENT(TierPrizeItem)
REGISTER_COMPONENT(RankBonusItem)
