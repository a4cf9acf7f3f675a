/*
 * Pays the rewards set for a mission's stages and the gifts, and settles when their popups appear.
 * Stage amounts are worked out lazily: a cache notification only clears rewardsUpToDate, and the
 * next GetRewardsForMission rebuilds each amount from originalValue. A claim pays first, then
 * shows a newly unlocked hero at once or remembers the mission until ShowHeroPopupIfNeeded is
 * called for it. Gifts are likewise paid on arrival, and wait in currentGifts only to be shown.
 */
#include "rewards/grant/RewardsManager.h"

#include "battle/hud/TopMenu.h"
#include "core/events/NotificationCenter.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/StoryManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(RewardsManager)

namespace {

constexpr int kFramesBetweenAims = 3;

// The skill total is a percentage: 25 gives a factor of 1.25, and 0 gives 1, which leaves the
// amount alone.
float BonusFactor(AbilityId bonus, GameMode mode) {
    return 1 + SkillsManager::GetTotalSkillValue(bonus, nullptr, mode).ToFloat_Unsafe() / 100;
}

// False as well when the first tag is no hero's id, for example while it is still a rarity word.
bool IsForLockedHero(const Reward& reward) {
    HeroData* hero = reward.rewardType == RewardType::Hero ? HeroesManager::FindHero(reward.GetPrimaryTag()) : nullptr;
    return hero && !hero->IsHeroUnlocked(true);
}

// The reward is kept, and may be paid again in the next raid.
void AddRaidCashBonus(Reward& reward) {
    // Starts from originalValue, not value, so that a repeated payment does not pile up bonuses:
    // if the skills turn 100 into 120, the second payment is 120 again.
    const GVNumber raised = SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(
        reward.originalValue, {}, AbilityId::IncreaseRaidCash, nullptr, GameMode::Raid);
    reward.value = std::trunc(raised.ToFloat_Unsafe());
}

// The map must be there with its content active, and its tutorial must not stand at the showMap
// step. A player with no entry for that tutorial passes.
bool CanShowGift() {
    const FTUE_Step* mapTutorial = FTUEManager::instance()->ftueProgess().Find(FtueType::ShowMap);
    const bool introducingMap = mapTutorial && *mapTutorial == FTUE_Step::showMap;
    return MapManager::exists() && MapManager::instance()->IsContentActive() && !introducingMap;
}

}  // namespace

void RewardsManager::OnCreate() {
    LoomSingleton::OnCreate();
    // The list is the configured form and the dictionary serves lookups by id. If an id is listed
    // twice, the later scale wins.
    for (const auto& [currencyId, scale] : scalableCurrenciesList) scalableCurrenciesDict[currencyId] = scale;
}

void RewardsManager::OnStart() {
    PreparePickups();
    NotificationCenter::AddObserver({this, &RewardsManager::HandleCacheInvalidationEvent}, "InvalidateCache");
    RefreshRosters();
    CheckMarketRewards();
}

void RewardsManager::OnUpdate() {
    // Without a top bar the pickups keep the last destination that was set.
    if (topMenu && Time::frame() % kFramesBetweenAims == 0) AimCoinsAt(*topMenu->goldIconTransform);
}

DateTime& RewardsManager::lastNuggetCollectionTime() {
    return GameStateManager::Instance()->lastNuggetCollectionTime;
}

DateTime& RewardsManager::marketShopAdTime() {
    return GameStateManager::Instance()->marketShopAdTime;
}

DateTime& RewardsManager::birdShopAdTime() {
    return GameStateManager::Instance()->birdShopAdTime;
}

OrderedMap<std::string, RewardsManager::StageRewards>& RewardsManager::breadcrumsRewards() {
    return GameLoadingManager::instance()->breadcrumbsRewards;
}

const RewardsManager::StageRewards* RewardsManager::GetRewardsForMission(std::string_view missionId) {
    if (!rewardsUpToDate) RecalculateBreadcrumbRewards();
    return breadcrumsRewards().Find(missionId);
}

// Each amount is reset before its factor is applied, so running this again does not compound. A
// gold reward of 2 with a 50 percent bonus becomes 3 every time.
void RewardsManager::RecalculateBreadcrumbRewards() {
    for (const auto& [missionId, rewards] : breadcrumsRewards()) {
        const auto* mission = MissionManager::instance()->missions.Find(missionId);
        // Rewards of a mission that is not registered keep the amounts they have.
        if (!mission) continue;
        const float goldFactor = BonusFactor(AbilityId::BreadcrumbsIncreaseGoldDrop, (*mission)->gameMode());
        const float scrapFactor = BonusFactor(AbilityId::BreadcrumbsIncreaseScrapDrop, (*mission)->gameMode());
        for (const auto& [stage, reward] : rewards) {
            reward->value = reward->originalValue;
            // The cached gold was computed from the old value, so GetGoldValue has to work it out
            // again.
            reward->goldValueInitialized = false;
            if (reward->rewardType == RewardType::Gold) reward->value *= goldFactor;
            if (reward->rewardType == RewardType::Scrap) reward->value *= scrapFactor;
        }
    }
    rewardsUpToDate = true;
}

// Fetching through GetRewardsForMission brings the bonuses up to date before anything is paid. An
// unknown mission or a level without a reward pays nothing, but the refresh is still posted.
void RewardsManager::CollectBreadcrumbReward(std::string_view missionid, int level, bool silent) {
    const StageRewards* rewards = GetRewardsForMission(missionid);
    if (const auto reward = rewards ? rewards->ValueOr(level) : nullptr) {
        PayStageReward(*MissionManager::instance()->missions.At(missionid), reward);
        if (!silent) SoundManager::instance()->PlaySound("breadcrumb_claim");
    }
    NotificationCenter::PostNotification("RefreshBreadcrumbs");
}

void RewardsManager::PayStageReward(Mission& mission, const std::shared_ptr<Reward>& reward) {
    FTUEManager::instance()->RewardClaimed(*reward);
    // Must be read before CollectReward, which may unlock the hero. Comparing it with the state
    // afterwards tells a first unlock from a mere gain of shards.
    const bool wasLocked = IsForLockedHero(*reward);
    const bool isRaidCash = reward->rewardType == RewardType::Currency && RewardIsRaidCash(*reward);
    if (mission.gameMode() == GameMode::Raid && isRaidCash) AddRaidCashBonus(*reward);
    CollectReward(*reward);
    // A few shards may not be enough.
    const bool forNewHero = wasLocked && !IsForLockedHero(*reward);

    if (forNewHero && StoryManager::instance()->MissionHasStory(mission.missionId(), "End")) {
        // Only one mission is remembered, so a later one replaces it.
        missionUnlockedAHeroAfterStoryScreen = mission.missionId();
    } else if (forNewHero) {
        PopupReferences::instance()->ShowRewardsPopup(reward);
    }
    AnalyticsManager::instance()->SendTaskProgressionEvent(mission, *reward);
}

void RewardsManager::ShowHeroPopupIfNeeded(std::string_view missionid) {
    // Another mission's may be left over, since whoever leaves during a story never sees its end.
    if (std::exchange(missionUnlockedAHeroAfterStoryScreen, "") != missionid) return;
    const StageRewards* rewards = breadcrumsRewards().Find(missionid);
    const Mission* current = MissionManager::CurrentMission();
    // Only the stage numbered like the current mission's last level counts: with 30 levels, the
    // entry for 30. A hero at another stage gets no popup here.
    const auto last = rewards && current ? rewards->ValueOr(current->nbLevels()) : nullptr;
    if (last && last->rewardType == RewardType::Hero) PopupReferences::instance()->ShowRewardsPopup(last);
}

// The payment does not depend on the popup, so a gift that is still waiting has already been
// received.
void RewardsManager::AddGift(RewardList rewards) {
    for (const auto& reward : rewards) CollectReward(*reward);
    currentGifts.push_back(std::move(rewards));
    if (CanShowGift()) CheckGiftPopups();
}

void RewardsManager::CheckGiftPopups() {
    if (currentGifts.empty()) return;
    // Taken off the queue before the popup opens, so a further call goes on to the next gift. One
    // call shows one gift: three that wait need three calls.
    const RewardList gift = std::move(currentGifts.front());
    currentGifts.RemoveAt(0);
    PopupReferences::instance()->ShowRewardsPopup(gift);
}
