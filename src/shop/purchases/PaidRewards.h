#pragma once

#include "rewards/model/Reward.h"

// Pays a list that is on sale again afterwards, and returns what was paid. A grant writes what it drew into its reward,
// so the list itself would sell the same draw from then on.
RewardList PayCopiesOf(const RewardList& rewards);
