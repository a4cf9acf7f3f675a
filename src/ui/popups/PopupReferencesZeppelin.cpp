/*
 * Shows the zeppelin's locked notice and its offer by way of the general info and question popups.
 * The offer reads the remaining time and the ad status once, on opening, and does not follow later
 * changes. Its buttons are rewired after ShowGenericPopup has set them.
 */
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

// Pending(events): a plain notice stands in for BigPopup_AdLocked.
void PopupReferences::ShowAdLocationLockedPopup() {
    ShowInfoPopup(Locale::GetString("String_side_zeppelin"), Locale::GetString("String_zeppelin_not_yet"));
}

// Pending(events): a plain question stands in for BigPopup_Zeppelin.
void PopupReferences::ShowZeppelinPopup(Callback onDismiss) {
    const Ref<OfflineProgressionManager> zeppelin = OfflineProgressionManager::instance();
    // The cast drops the fraction, so 59.9 seconds are formatted as 59.
    const std::string timeLeft = TimerUtility::FormatSeconds(static_cast<int64_t>(zeppelin->RemainingSeconds()));
    const Ref<GenericPopupBehavior> popup = ShowGenericPopup(
        Locale::GetString("String_side_zeppelin"), Locale::GetString("String_zeppelin_offer", timeLeft), {}, onDismiss);
    // With an `onDismiss`, ShowGenericPopup has bound Cancel to that action alone, which would not
    // close the popup. This replaces it with one that does both.
    popup->CancelAction->SetActionCallback({popup, &BasePopup::DisableObjectWithDismissAction});
    popup->SetOkCancel(Locale::GetString("String_zeppelin_refuel"), Locale::GetString("String_zeppelin_later"));
    if (zeppelin->GetAdStatus() != ZeppelinAdStatus::CanWatchAd) return;
    // OK gets this action only while an ad can be watched. The popup is dismissed before the ad is
    // requested.
    popup->ActivateAction->SetActionCallback([popup, zeppelin] {
        popup->DisableObjectWithDismissAction();
        zeppelin->RequestAd();
    });
}
