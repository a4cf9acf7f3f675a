#include "rewards/chests/Chest.h"

#include "core/util/RandomLists.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/chests/ChestsManager.h"
#include "rewards/grant/RewardsManager.h"

void Chest::DrawItems(bool randomized) {
    List<DropItem>* slots = ChestsManager::instance()->GetChestDrops(chestID);
    if (!slots) return;
    rewards.clear();
    for (DropItem& slot : *slots) {
        const std::shared_ptr<Reward> reward = slot.GetNextDrop();
        if (!reward) continue;
        reward->tags = reward->originalTags;
        reward->value = reward->originalValue;
        reward->rewardClaimed = false;
        reward->goldValueInitialized = false;
        reward->ComputeValue();
        rewards.push_back(reward);
    }
    if (randomized) ShuffleList(rewards);
}

void Chest::CollectChestItems() {
    for (const auto& reward : rewards) RewardsManager::instance()->CollectReward(*reward);
}

void Chest::CollectChestItems_NoClaim(SummonType type) {
    for (const auto& reward : rewards) RewardsManager::instance()->CollectReward(*reward, true, type);
}

std::string Chest::ToString() const {
    std::string text = fmt::format("Chest: {}\n", chestID);
    for (const auto& reward : rewards) {
        text += fmt::format("{}     ", EnumName(reward->rewardType));
        for (const std::string& tag : reward->tags) text += "____" + tag;
        text += '\n';
    }
    return text;
}

List<CurrencyValue> ChestData::GetCostToPay() const {
    const int64_t price = C1_Price;
    const int64_t usable = std::min(InventoryManager::generalInventory().Item(curr1), price);
    const int64_t share = price == 0 ? 0 : usable * 100 / price;
    return {{curr1, share * price / 100}, {curr2, (100 - share) * C2_Price / 100}};
}
