#include "shop/screens/CinemaShop.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/tournament/CruxManager.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/markets/MarketSales.h"
#include "shop/screens/CinemaItem.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/ads/AdsManager.h"

REGISTER_COMPONENT(CinemaShop)
REGISTER_ACTIONS(CinemaShop, OnShowOfferwall)

namespace {

constexpr float kTokensForTicket = 100;

void ChangePrize(Reward& reward, RewardType type, std::string tag, float value) {
    reward.rewardType = type;
    reward.SetPrimaryTag(std::move(tag));
    reward.value = value;
}

}  // namespace

void CinemaShop::OnCreate() {
    if (CruxManager::instance()->IsCruxUnlocked()) return;
    for (const auto& reward : GameLoadingManager::instance()->cinemaRewards) {
        if (reward->rewardType == RewardType::CruX && reward->GetPrimaryTag() == ItemIds::kCruxTicket)
            ChangePrize(*reward, RewardType::Token, ItemIds::kToken, kTokensForTicket);
    }
}

void CinemaShop::OnEnable() {
    GlobalCallbacks::CinemaAdWatched.Register(this, &CinemaShop::UpdateCinemaItems);
}

void CinemaShop::OnDisable() {
    GlobalCallbacks::CinemaAdWatched.Unregister(this, &CinemaShop::UpdateCinemaItems);
}

void CinemaShop::OnUpdate() {
    const int64_t second = TimerUtility::CurrentTs();
    if (std::exchange(cachedSeconds, second) != second) UpdateSubtitle();
}

void CinemaShop::ShowContent() {
    gameObject().SetActive(true);
    if (GameVars::cinemaOverrideActive.Value() && !std::exchange(cakeOverrideActive, true)) ApplyOverrides();
    scrollRect->SetVerticalPosition(1);
    for (int i = 0; i < adItemsList.count(); ++i) adItemsList[i]->SetRewardIndex(i);
    offerwallButton->gameObject().SetActive(false);
    UpdateSubtitle();
}

void CinemaShop::ApplyOverrides() {
    const RewardList& rewards = GameLoadingManager::instance()->cinemaRewards;
    for (int i = 0; i < std::min(rewards.count(), GameVars::cinemaRewardTypeOverrides.count()); ++i) {
        const std::string& tag = GameVars::cinemaRewardTypeOverrides[i].Value();
        const RewardType type = RewardsManager::GetRewardTypeFromTagString(tag);
        if (type != RewardType::Invalid) ChangePrize(*rewards[i], type, tag, GameVars::cinemaValueOverrides[i].Value());
    }
}

void CinemaShop::ResetCinema() {
    GameLoadingManager::instance()->currentCinemaIndex = 0;
    UpdateCinemaItems();
}

void CinemaShop::OnShowOfferwall() {
    AdsManager::instance()->ShowOfferWall();
}

void CinemaShop::UpdateCinemaItems() {
    for (const Ref<CinemaItem>& item : adItemsList) item->UpdateFromReward();
}

void CinemaShop::UpdateSubtitle() {
    timerTextRef->SetText(Locale::GetString("String_refreshes_in") + ": " +
                          TimerUtility::FormatTimeInterval(MarketSales::TimeLeftInDay()));
}
