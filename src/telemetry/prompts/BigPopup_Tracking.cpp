/*
 * Passes the player's answer to the tracking question on to the analytics manager and then closes.
 * Both buttons need that manager to exist.
 */
#include "telemetry/prompts/BigPopup_Tracking.h"

#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(BigPopup_Tracking)

void BigPopup_Tracking::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    okButtonRef->SetActionCallback({this, &BigPopup_Tracking::OKButtonCB}, true);
    notNowButtonRef->SetActionCallback({this, &BigPopup_Tracking::NotNowButtonCB}, true);
}

void BigPopup_Tracking::OKButtonCB() {
    // The answer is reported before the popup is disabled, so the manager hears of it while the
    // popup is still open.
    AnalyticsManager::instance()->TrackingPopupAccepted();
    DisableObject();
}

void BigPopup_Tracking::NotNowButtonCB() {
    AnalyticsManager::instance()->TrackingPopupRejected();
    DisableObject();
}

void BigPopup_Tracking::CleanUp() {
    // Undoes Initialize, so that neither button keeps a pointer to this popup.
    okButtonRef->SetActionCallback(nullptr, true);
    notNowButtonRef->SetActionCallback(nullptr, true);
}
