#include "liveops/offers/zeppelin/screens/BigPopup_Zeppelin.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "liveops/offers/zeppelin/ZeppelinTime.h"
#include "liveops/offers/zeppelin/screens/OpenAdButtonBehavior.h"
#include "online/session/OnlineManager.h"
#include "state/tuning/GameVars.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(BigPopup_Zeppelin)

namespace {

using AdState = OpenAdButtonBehavior::State;

std::string RefuelLabel() {
    const int64_t seconds = OfflineProgressionManager::GetActivateSpeedupValueSeconds();
    const int fullMinutes = GameVars::zeppelinAdSpeedupValueMinutes;
    if (seconds == int64_t{fullMinutes} * 60) return Locale::GetString("String_Add_Hours", fullMinutes / 60);
    return Locale::GetString("String_zep_add", TimerUtility::FormatSeconds(seconds));
}

}  // namespace

void BigPopup_Zeppelin::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    openAdButtonRef->SetStateCallback(AdState::AdNotAvailable, nullptr, true);
    openAdButtonRef->SetStateText(AdState::AdNotAvailable, Locale::GetString("String_no_ads"));
    progressBarRef->SetValueMin(0);
    progressBarRef->SetValueMax(GameVars::zeppelinMaxAdSpeedupMinutes);
    StartRoutine(KeepRefreshing());
}

Routine BigPopup_Zeppelin::KeepRefreshing() {
    while (true) {
        RefreshButton();
        RefreshBar();
        co_await EndOfFrame();
    }
}

void BigPopup_Zeppelin::RefreshButton() {
    const bool isFull = OfflineProgressionManager::instance()->GetAdStatus() == ZeppelinAdStatus::SpeedupFullCap;
    openAdButtonRef->SetStateText(AdState::AdAvailable, isFull ? Locale::GetString("String_zep_maxed") : RefuelLabel());
    openAdButtonRef->SetStateCallback(AdState::AdAvailable,
                                      isFull ? nullptr : Callback(this, &BigPopup_Zeppelin::OnAdButtonPressed), true);
    openAdButtonRef->RefreshButton();
}

void BigPopup_Zeppelin::RefreshBar() {
    // Each new value starts the bar's easing anew.
    const int minutes = Math::TruncateToInt(OfflineProgressionManager::RemainingSeconds() / 60);
    if (minutes != progressBarRef->currentValue()) progressBarRef->SetValueCurrent(minutes);
    progressBarHintTextRef->gameObject().SetActive(IsZeppelinFlying());
    progressBarHintTextRef->SetText(ZeppelinTimeLeftText());
}

void BigPopup_Zeppelin::OnAdButtonPressed() {
    const Ref<OfflineProgressionManager> zeppelin = OfflineProgressionManager::instance();
    if (!OnlineManager::instance()->IsCurrentTimeValid()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
    } else if (zeppelin->GetAdStatus() == ZeppelinAdStatus::NoFill) {
        PopupReferences::instance()->ShowAdNotAvailablePopup("Zeppelin");
    } else {
        zeppelin->RequestAd();
    }
}
