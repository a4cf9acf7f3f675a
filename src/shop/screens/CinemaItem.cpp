#include "shop/screens/CinemaItem.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/markets/MarketSales.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/ads/AdsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/RewardIcon.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(CinemaItem)
REGISTER_ACTIONS(CinemaItem, OnWatchButton)

namespace {

constexpr char kCinemaPlacement[] = "Market";

int& NextRung() {
    return GameLoadingManager::instance()->currentCinemaIndex;
}

// Needs no card, since the shop may have closed during the video.
void EarnRung(int index, const Reward& reward) {
    if (!MarketSales::HandOver(reward)) return;
    // A day that ended during the video has put the player back at the foot.
    if (NextRung() == index) ++NextRung();
    GlobalCallbacks::CinemaAdWatched.NotifyAction();
}

}  // namespace

void CinemaItem::SetRewardIndex(int index) {
    const RewardList& rewards = GameLoadingManager::instance()->cinemaRewards;
    rewardIndex = index;
    reward = index < rewards.count() ? rewards[index] : nullptr;
    gameObject().SetActive(reward != nullptr);
    if (!reward) return;
    UpdateFromReward();
    rewardIcon->SetupRewardGraphics(reward);
    nameText->SetText(RewardsManager::GetRewardName(*reward));
}

bool CinemaItem::IsLast() const {
    return rewardIndex == GameLoadingManager::instance()->cinemaRewards.count() - 1;
}

void CinemaItem::UpdateFromReward() {
    if (!reward) return adToClaim->ShowSomethingToClaim(0);
    const bool last = IsLast();
    const bool locked = NextRung() < rewardIndex;
    const bool current = NextRung() == rewardIndex;
    rewardIndexText->SetText(last ? Locale::GetString("String_final_reward")
                                  : Locale::GetString("String_reward_number", rewardIndex + 1));
    buttonText->SetText(Locale::GetString(!locked ? "String_free" : last ? "String_watch_all" : "String_locked"));
    buttonText->gameObject().SetActive(locked || last);
    watchParent->SetActive(!locked && !last);
    collectedParent->SetActive(rewardIndex < NextRung());
    adToClaim->ShowSomethingToClaim(current && !last);
    watchButton->GetComponentInChildren<Image>()->SetGreyscale(!current);
}

void CinemaItem::OnWatchButton() {
    if (rewardIndex < NextRung()) return;
    PopupReferences& popups = *PopupReferences::instance();
    AdsManager& ads = *AdsManager::instance();
    if (NextRung() < rewardIndex) {
        popups.ShowInfoPopup(Locale::GetString("String_locked"),
                             Locale::GetString(IsLast() ? "String_watch_all_description" : "String_cinema_locked"));
    } else if (IsLast()) {
        EarnRung(rewardIndex, *reward);
    } else if (ads.IsAdAvailable()) {
        ads.ShowAd(reward.get(), kCinemaPlacement, [index = rewardIndex, prize = reward] { EarnRung(index, *prize); });
    } else {
        popups.ShowAdNotAvailablePopup(kCinemaPlacement);
    }
}
