// The wheel screen's three ways to spin, and its clocks.

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/offers/wheel/WheelModel.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/offers/zeppelin/screens/OpenAdButtonBehavior.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

namespace Gravewild::Wheel {
namespace {

constexpr float kSecondsToWaitForAnAd = 5;

std::string TimeUntil(DateTime moment) {
    return TimerUtility::FormatTimeInterval(moment - TimerUtility::CurrentTime(), false);
}

}  // namespace

void WheelController::SetupSpinButton() {
    Callback action;
    if (InventoryManager::instance()->CanPayCurrency(model->currency, model->price)) {
        action = {this, [this] { Spin(model->currency, model->price); }};
    } else if (model->currency == ItemIds::kSugarloaf) {
        action = {this, &WheelController::GoToMarket};
    }
    spinButton->SetActionCallback(action);
    spinButton->SetButtonCurrency(model->currency, model->price);
}

void WheelController::SetupFreeButton() {
    const bool hasFree = model->GetAvailableFreeSpins() > 0;
    const bool offersAd = !hasFree && model->GetAvailableAdSpins() > 0;
    spinButtonFree->gameObject().SetActive(hasFree);
    spinButtonAd->gameObject().SetActive(offersAd);
    spinButtonCooldown->gameObject().SetActive(!hasFree && !offersAd);
    spinButtonFree->SetActionCallback({this, &WheelController::FreeSpin});
    spinButtonCooldown->SetActionCallback(nullptr);
    if (!offersAd) return;
    spinButtonAd->RefreshState();
    spinButtonAd->RefreshButton();
}

void WheelController::RefreshStatus(std::string_view unavailableKey) {
    using enum OpenAdButtonBehavior::State;
    spinButtonAd->SetStateCallback(AdAvailable, {this, &WheelController::TrySpinAd}, true);
    spinButtonAd->SetStateText(AdAvailable, Locale::GetString("String_Spin"));
    spinButtonAd->SetStateCallback(AdNotAvailable, nullptr, true);
    spinButtonAd->SetStateText(AdNotAvailable, Locale::GetString(unavailableKey));
    spinButtonAd->RefreshButton();
}

void WheelController::StartAdWait() {
    adWait.Stop();
    adWait = StartRoutine(SetupAdWait());
}

Routine WheelController::SetupAdWait() {
    co_await SecondsWithoutAnAd(kSecondsToWaitForAnAd);
    RefreshStatus("String_no_ads");
}

void WheelController::UpdateCooldown() {
    if (!spinButtonCooldown->gameObject().activeSelf()) return;
    // A wheel without video spins waits for its free ones.
    const std::optional<DateTime> next =
        model->maxAdSpins > 0 ? model->GetNextAdRefresh() : model->GetNextFreeRefresh();
    const bool isAhead = next && *next > TimerUtility::CurrentTime();
    spinButtonCooldown->SetButtonText(isAhead ? TimeUntil(*next) : "...");
    if (!isAhead) SetupFreeButton();
}

void WheelController::UpdateFreeCooldown() {
    const std::optional<DateTime> next = model->GetNextFreeRefresh();
    if (next && model->maxFreeSpins > 0 && model->GetAvailableFreeSpins() == 0) {
        freeTimer->SetActive(true);
        freeTimerText->SetText(
            fmt::format("{}: <color=yellow>\n{}</color>", Locale::GetString("String_Next_FREE"), TimeUntil(*next)));
    } else if (freeTimer->activeSelf()) {
        freeTimer->SetActive(false);
        SetupFreeButton();
    }
}

Routine WheelController::RefreshExpiration(float i_refreshTimeSec) {
    while (true) {
        SetupSpinButton();
        SetupFreeButton();
        const int64_t seconds = Math::TruncateToLong(model->TimeLeftToExpire().totalSeconds());
        SetExpirationText(seconds < 0 ? ""
                                      : fmt::format("{} <color=yellow><b>{}", Locale::GetString("String_Ends_in"),
                                                    TimerUtility::FormatSeconds(seconds, true)));
        co_await Seconds(i_refreshTimeSec);
    }
}

void WheelController::SetExpirationText(std::string_view text) {
    expirationParent->SetActive(!text.empty());
    expirationTextRef->SetText(text);
}

}  // namespace Gravewild::Wheel
