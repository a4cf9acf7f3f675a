#include "guilds/raids/RaidRewardRows.h"

REGISTER_COMPONENT(RankBonusItem)
