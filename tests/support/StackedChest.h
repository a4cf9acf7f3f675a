#pragma once

#include "rewards/chests/ChestsManager.h"

// Makes the chest give exactly these.
inline void StackChest(std::string_view chestId, const RewardList& rewards) {
    // A save still reads the counters of the slots that were there.
    static List<List<DropItem>> replaced;
    List<DropItem>& slots = *ChestsManager::instance()->GetChestDrops(chestId);
    replaced.push_back(std::exchange(slots, {}));
    for (const auto& reward : rewards) {
        reward->originalTags = reward->tags;
        reward->originalValue = reward->value;
        slots.emplace_back().AddChance(reward, 100);
    }
}
