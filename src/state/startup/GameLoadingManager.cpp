#include "state/startup/GameLoadingManager.h"

#include "heroes/wallet/ItemIds.h"

REGISTER_COMPONENT(GameLoadingManager)

// Pending(state): the loading sequence.
void GameLoadingManager::OnEnable() {}
void GameLoadingManager::OnStart() {}

void GameLoadingManager::ResetInventory() {
    grInventory.clear();
    for (const auto& [heroId, hero] : heroRoster) grInventory.Add(ItemIds::Shard(heroId), 0);
    for (const std::string_view itemId : ItemIds::kFixed) grInventory.Add(itemId, 0);
}

void GameLoadingManager::ResetRulesData() {}
