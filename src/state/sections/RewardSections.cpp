#include "rewards/chests/ChestsManager.h"
#include "rewards/summons/SummonManager.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {

void SaveSummonData(GameStateManager& state) {
    const Value& saves = SummonManager::instance()->GetSummonSaveDictionary();
    if (!saves.empty()) state.SaveObject(saves, "SummonSave");
}

void LoadSummonData(GameStateManager& state) {
    SummonManager::instance()->Initialize(state.LoadObject("SummonSave"));
}

void SaveLoginRewards(GameStateManager& state) {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    Value claims = Value::Map();
    for (const auto& [day, reward] : profile.journeyStartRewards) claims.Set(day, reward->rewardClaimed);
    state.SaveObject(std::move(claims), "LoginRewards");
    state.SaveObject(profile.lastJourneyRewardCollected, "lastJourneyRewardCollected");
}

void LoadLoginRewards(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    const Value& claims = state.LoadObject("LoginRewards");
    for (const auto& [day, reward] : profile.journeyStartRewards) reward->rewardClaimed = claims.Get(day, false);
    profile.lastJourneyRewardCollected = state.LoadObject("lastJourneyRewardCollected", DateTime());
}

void SaveDropHistory(GameStateManager& state) {
    const Value& history = ChestsManager::instance()->GetDropHistorySave();
    if (!history.IsNull()) state.SaveObject(history, "chestDropHistory");
}

void LoadDropHistory(GameStateManager& state) {
    ChestsManager::instance()->LoadDropHistoryDictionaryFromSave(state.LoadObject("chestDropHistory"));
}

}  // namespace SaveSections
