#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "core/time/TimerUtility.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

constexpr int kBaseNuggetCapacity = 10;
constexpr int64_t kMostNuggetsAtOnce = 100;
constexpr float kBossShareOfPrestige = 0.01f;

// The furthest first.
constexpr std::pair<std::string_view, int> kCompensationByMission[] = {
    {"Miss_PvE_21_ColoradoS", 100}, {"Miss_PvE_18_Fargo", 75},   {"Miss_PvE_13_StLouis", 50},
    {"Miss_PvE_07_Shreveport", 30}, {"Miss_PvE_03_NewYork", 20}, {"Miss_PvE_01_Burlington", 10}};

float PrestigeOfStage(const Mission& mission, int stage) {
    const float growth = std::pow(GameVars::basePrestige, static_cast<float>(stage - GameVars::startingOffsetPrestige));
    return (GameVars::missionConstPrestige + static_cast<float>(mission.missionNumber())) * static_cast<float>(stage) *
           growth;
}

}  // namespace

int RewardsManager::maxNuggets() const {
    const GVNumber extra = SkillsManager::GetRulesValue({}, AbilityId::IncreaseNuggetsCapacity);
    return Math::TruncateToInt(kBaseNuggetCapacity + extra.ToDouble_Unsafe());
}

float RewardsManager::GetOfflineNuggets() {
    if (!OnlineManager::instance()->IsCurrentTimeValid()) return 0;
    const DateTime now = TimerUtility::CurrentTime();
    if (lastNuggetCollectionTime() == DateTime::Min()) lastNuggetCollectionTime() = now;

    const int64_t owned = InventoryManager::generalInventory().Item(ItemIds::kNugget);
    const int64_t room = std::clamp<int64_t>(maxNuggets() - owned, 0, kMostNuggetsAtOnce);
    const double accrued = (now - lastNuggetCollectionTime()).totalMinutes() / minutesPerNugget_;
    return static_cast<float>(std::clamp(accrued, 0.0, static_cast<double>(room)));
}

void RewardsManager::CollectNuggets() {
    if (!OnlineManager::instance()->IsCurrentTimeValid()) return;
    const float accrued = GetOfflineNuggets();
    lastNuggetCollectionTime() = TimerUtility::CurrentTime().AddMinutes(-std::fmod(accrued, 1.f) * minutesPerNugget_);
    const int whole = Math::FloorToInt(accrued);
    if (whole == 0) return;
    InventoryManager::instance()->AddInventoryItem(ItemIds::kNugget, whole);
    AnalyticsManager::instance()->SendNuggetsGeneratedEvent(whole);
}

TimeSpan RewardsManager::GetTimeUntilNextNugget(float crtNuggets) const {
    return TimeSpan::FromMinutes(minutesPerNugget_ * (1 - std::fmod(crtNuggets, 1.f)));
}

int RewardsManager::GetNuggetCompensationValue() const {
    for (const auto& [missionId, nuggets] : kCompensationByMission) {
        if (MissionManager::instance()->IsMissionFinished(missionId)) return nuggets;
    }
    return 0;
}

bool RewardsManager::IsEligibleForNuggetsCompensation() const {
    return GameStateManager::Instance()->nuggetsCompensationEligible != 0;
}

void RewardsManager::NuggetsCompensationReceived() {
    GameStateManager::Instance()->nuggetsCompensationEligible = 0;
}

int64_t RewardsManager::GetPrestigeNuggetsReward(int stage, const Mission& currMission) const {
    if (currMission.gameMode() == GameMode::Event || currMission.missionId() == "Miss_PvE_FTUE") return 0;
    const int64_t base = Math::TruncateToLong(GetHeroMultiplier() * PrestigeOfStage(currMission, stage));
    const float bonus = SkillsManager::GetTotalSkillValue(AbilityId::PrestigeIncreaseNuggets).ToFloat_Unsafe();
    return Math::TruncateToLong((bonus / 100 + 1) * static_cast<float>(base));
}

int64_t RewardsManager::GetMissionFinishedNuggetsReward(const Mission& mission) const {
    const auto atLastStage = static_cast<double>(GetPrestigeNuggetsReward(mission.nbLevels(), mission));
    return Math::TruncateToLong(atLastStage * GameVars::prestigeMissionEndMultiplier);
}

int64_t RewardsManager::GetPrestigeNuggetsReward() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? GetPrestigeNuggetsReward(mission->currentLevel(), *mission) : 0;
}

float RewardsManager::GetHeroMultiplier() const {
    const DesignCatalog& catalog = *GameLoadingManager::instance();
    float sum = 0;
    for (const Ref<Hero>& hero : HeroesManager::instance()->heroesInMission) {
        if (hero) sum += catalog.rarities.At(hero->data->rarity()) * catalog.stars.At(hero->data->stars());
    }
    return sum;
}

GVNumber RewardsManager::GetStageReward() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? PrestigeOfStage(*mission, LevelManager::instance()->GetCurrentLevel()) : 0;
}

int64_t RewardsManager::GetNuggetsDropValueFromBoss() const {
    return Math::TruncateToLong(static_cast<float>(GetPrestigeNuggetsReward()) * kBossShareOfPrestige);
}
