#include "liveops/offers/pigeon/PigeonRewards.h"

#include "battle/powerups/PowerupsManager.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Random.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/offers/pigeon/PigeonContentManager.h"
#include "liveops/offers/pigeon/PigeonDailyShinesSave.h"
#include "missions/model/GoldNumbers.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

constexpr std::string_view kShinies = "Item_034_Shinies";
constexpr int kFewestCoins = 3;
constexpr int kMostCoins = 5;
constexpr int kMostPickups = 6;

std::shared_ptr<Reward> RaisedCopy(const Reward& original, const Mission& mission) {
    const GVNumber raised = SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(
        original.originalValue, {}, AbilityId::IncreasePigeonReward, nullptr, mission.gameMode());
    const auto copy = std::make_shared<Reward>(original);
    copy->value = static_cast<float>(Math::Round(raised.ToFloat_Unsafe()));
    return copy;
}

// The highest that the player has reached, or else the lowest; 0 for an empty table.
int AdRewardTier(const Mission& mission) {
    const int progress =
        std::max(MissionManager::instance()->GetMostAdvancedStoryMission()->missionNumber(), mission.missionNumber());
    const List<int>& tiers = GameLoadingManager::instance()->droneTierSortedList;
    if (tiers.empty()) return 0;
    const auto above = std::ranges::upper_bound(tiers, progress);
    return above == tiers.begin() ? *above : *(above - 1);
}

bool IsWorthOffering(const Reward& row) {
    if (row.rewardType == RewardType::Powerup) return !PowerupsManager::GetActivePowerupOfType(row.GetPrimaryTag());
    return row.rewardType != RewardType::Currency;
}

}  // namespace

void PigeonRewards::PayGold(const Mission& mission, Vec3 box) {
    if (GameVars::droneTap.Value() == 0) return;
    const GVNumber gold = GoldNumbers::instance()->GetGoldReferenceValue(nullptr, 0) * GameVars::droneGoldMul.Value();
    InventoryManager::instance()->AddGold(SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(
        gold, {}, AbilityId::DroneGold, nullptr, mission.gameMode()));
    RewardsManager& rewards = *RewardsManager::instance();
    rewards.DropObjectsOnTheGround(rewards.goldCoin, Random::Range(kFewestCoins, kMostCoins + 1), box);
}

void PigeonRewards::PayCargo(const Mission& mission, PigeonDailyShinesSave& today, Vec3 box) {
    for (const auto& pigeon : PigeonContentManager::instance()->GetActiveModels().Values()) {
        const std::shared_ptr<Reward> cargo = RaisedCopy(*pigeon->reward, mission);
        const std::string item = cargo->GetPrimaryTag();
        const int amount = Math::TruncateToInt(cargo->value);
        if (item == kShinies && IsCapReached(today)) continue;
        if (item == kShinies) today.collected += amount;
        RewardsManager::instance()->CollectReward(*cargo);
        AnalyticsManager::SendPigeonKillEvent(cargo.get());
        if (!item.empty())
            RewardsManager::instance()->DropCurrencyOnTheGround(item, std::min(kMostPickups, amount), box);
    }
}

bool PigeonRewards::IsCapReached(const PigeonDailyShinesSave& today) {
    return today.collected >= GameVars::dailyShiniesLimit.Value();
}

std::shared_ptr<Reward> PigeonRewards::DrawAdReward(const Mission& mission) {
    const int tier = AdRewardTier(mission);
    if (tier <= 0) return nullptr;
    OrderedMap<std::shared_ptr<Reward>, double> candidates;
    for (const auto& row : GameLoadingManager::instance()->droneRewards.At(tier)) {
        if (!IsWorthOffering(*row)) continue;
        const std::shared_ptr<Reward> candidate = RaisedCopy(*row, mission);
        if (candidate->rewardType == RewardType::Gold) candidate->stage = mission.currentLevel() - 1;
        candidates.Add(candidate, row->weight);
    }
    for (const auto& [id, pigeon] : PigeonContentManager::instance()->GetActiveModels()) {
        if (pigeon->adReward) candidates.Add(RaisedCopy(*pigeon->adReward, mission), pigeon->adRewardWeight);
    }
    return candidates.empty() ? nullptr : CommonUtils::GetObjectFromChancesInDictionary(candidates);
}
