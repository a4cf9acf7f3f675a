/*
 * Opens the general popups and wires their buttons, and shows the release notes after start-up
 * when they are due. A Show method passes a template to Open, which copies it under this object
 * and initialises it; the texts and button actions are set after that. An action often goes in
 * twice, once as the popup's dismiss action and once for its button, so it is copied before it is
 * moved. A missing template makes Create throw a GameError.
 */
#include "ui/popups/PopupReferences.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/scene/Templates.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Button.h"
#include "home/settings/ChangeUsernameAndAvatarPopup.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/currency/OtherCurrencyPopupBehavior.h"
#include "ui/popups/NotificationPopup.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(PopupReferences)

namespace {

// A given action replaces the closing, so it has to close the popup itself. An empty one yields a
// callback that just closes it.
Callback ActionOrClose(const Callback& action, BasePopup* popup) {
    return action ? action : Callback(popup, &BasePopup::DisableObject);
}

// A save without a version counts as older and is never compared. With 0.4.0 the notes are due,
// with 0.4.1 they are not.
bool SavePredatesReleaseNotes() {
    constexpr char kReleaseNotesVersion[] = "0.4.1";
    const std::string& version = GameStateManager::Instance()->saveFileVersion();
    return version.empty() ||
           CommonUtils::CompareVersions(version, kReleaseNotesVersion) == CommonUtils::VersionCompareResult::Older;
}

}  // namespace

void PopupReferences::OnStart() {
    gameObject().KeepAcrossScenes();
    StartRoutine(ShowReleaseNotesIfDue());
}

// Both managers are polled once a frame, since either may not exist yet when this object starts.
// The notes are for a player who has finished Burlington on an older save; anyone else leaves the
// routine here without a popup.
Routine PopupReferences::ShowReleaseNotesIfDue() {
    while (!MissionManager::exists() || !MapManager::exists()) co_await EndOfFrame();
    if (!SavePredatesReleaseNotes() || !MissionManager::instance()->IsMissionFinished(MissionId::Burlington)) co_return;
    // The controls go off before the popup opens, and its dismiss action is what turns them on
    // again.
    MapManager::instance()->DisableControls(false);
    ShowInfoPopupWithScroll(Locale::GetString("String_Release_Notes"), Locale::GetString("String_build_notes_Update2"),
                            {MapManager::instance(), &MapManager::EnableControls});
}

Ref<Canvas> PopupReferences::popUpcanvas() const {
    return GetComponent<Canvas>();
}

// Private and defined here, so it can be instantiated in this file alone. The popup is initialised
// before it gets its texts.
template <class Popup>
Ref<Popup> PopupReferences::OpenMessage(const GameObject* popupTemplate, std::string_view title,
                                        std::string_view description, Callback dismiss) {
    const Ref<Popup> popup = Open<Popup>(popupTemplate, std::move(dismiss));
    popup->SetMessage(title, description);
    return popup;
}

Ref<GenericPopupBehavior> PopupReferences::ShowGenericPopup(std::string_view i_titleId,
                                                            std::string_view i_descriptionId, Callback i_onOk,
                                                            Callback i_onDismiss) {
    // The dismiss action is copied here because Cancel needs it again two lines down.
    const auto popup = OpenMessage<GenericPopupBehavior>(GenericPopupRef, i_titleId, i_descriptionId, i_onDismiss);
    popup->ActivateAction->SetActionCallback(std::move(i_onOk), true);
    popup->CancelAction->SetActionCallback(ActionOrClose(i_onDismiss, popup), true);
    return popup;
}

// The popup opens with an empty OK action, because the real one has to capture the popup and so
// can be made only afterwards. Cancel got no action and therefore just closes.
void PopupReferences::AskBefore(std::string_view title, std::string_view question, Callback action) {
    const auto popup = ShowGenericPopup(title, question, {});
    const auto confirm = [popup, action] {
        // A second press on a popup that is already closed must not run the action again. Closing
        // comes before the action, so that whatever the action opens does not meet this question
        // still open.
        if (popup->isClosed()) return;
        popup->DisableObject();
        action();
    };
    popup->ActivateAction->SetActionCallback(confirm, true);
}

// Create puts its copies under this object, so searching the children finds them. Popups that do
// not call themselves questions stay open, among them a generic popup that the back key may not
// dismiss.
void PopupReferences::CloseQuestions() {
    for (const Ref<BasePopup>& popup : GetComponentsInChildren<BasePopup>()) {
        if (popup->IsQuestion()) popup->DisableObject();
    }
}

Ref<InfoPopupBehavior> PopupReferences::ShowInfoPopup(std::string_view i_titleId, std::string_view i_descriptionId,
                                                      Callback i_onDismiss) {
    const auto popup = OpenMessage<InfoPopupBehavior>(InfoPopupRef, i_titleId, i_descriptionId, i_onDismiss);
    popup->mainButton->SetActionCallback(ActionOrClose(i_onDismiss, popup), true);
    return popup;
}

Ref<InfoPopupWithScrollBehavior> PopupReferences::ShowInfoPopupWithScroll(std::string_view i_titleId,
                                                                          std::string_view i_descriptionId,
                                                                          Callback i_onDismiss) {
    const auto popup =
        OpenMessage<InfoPopupWithScrollBehavior>(InfoPopupWithScrollRef, i_titleId, i_descriptionId, i_onDismiss);
    // The action is added as a listener beside what the button already does, where the other
    // popups set a single callback. Without an action nothing is added.
    if (i_onDismiss) popup->mainButton->AddListener(std::move(i_onDismiss));
    return popup;
}

Ref<BlockingPopupBehavior> PopupReferences::ShowBlockingPopup(std::string_view i_titleId,
                                                              std::string_view i_descriptionId, Callback i_onDismiss) {
    return OpenMessage<BlockingPopupBehavior>(BlockingPopupRef, i_titleId, i_descriptionId, std::move(i_onDismiss));
}

// The empty title hides the banner. No button is wired here, so the caller should keep the
// returned popup to be able to end the wait.
Ref<BlockingPopupBehavior> PopupReferences::ShowSpinner() {
    return ShowBlockingPopup("", Locale::GetString("String_please_wait"));
}

Ref<BlockingPopupWithButton> PopupReferences::ShowBlockingPopupWithButton(std::string_view i_title,
                                                                          std::string_view i_description,
                                                                          std::string_view i_buttonText,
                                                                          Callback i_onOk) {
    // No dismiss action is passed: `i_onOk` belongs to the button alone.
    const auto popup = Open<BlockingPopupWithButton>(blockingPopupWithButton);
    popup->SetUp(i_title, i_description, i_buttonText, std::move(i_onOk));
    return popup;
}

Ref<BlockingPopupWithButton> PopupReferences::ShowSpinnerWithCancel(Callback onCancel) {
    // This template is loaded by path instead of coming from a field, and it must carry a
    // BlockingPopupWithButton or Create throws. `onCancel` is copied here and moved only in the
    // next statement; moving it here would leave the button without an action.
    const auto popup = Open<BlockingPopupWithButton>(Templates::Load("Popups/WaitingWithCancel"), onCancel);
    popup->SetUp("", Locale::GetString("String_please_wait"), Locale::GetString("String_cancel"), std::move(onCancel));
    return popup;
}

Ref<InfoPopupBehavior> PopupReferences::ShowActionNotAvailableOfflinePopup() {
    return ShowInfoPopup(Locale::GetString("String_offline"), Locale::GetString("String_not_available_offline"));
}

// The placement goes into the analytics event and does not change the text. Each call sends one
// event, before the popup opens.
Ref<InfoPopupBehavior> PopupReferences::ShowAdNotAvailablePopup(std::string_view placement) {
    AnalyticsManager::instance()->SendAdFillEvent(false, placement);
    return ShowInfoPopup(Locale::GetString("String_no_ads"), Locale::GetString("String_no_ad_fill"));
}

Ref<NotificationPopup> PopupReferences::ShowNotificationSettingsPopup() {
    // Nothing to fill in here, as the popup reads the saved settings in its own Initialize.
    return Open<NotificationPopup>(notificationSettingsPopup);
}

Ref<ChangeUsernameAndAvatarPopup> PopupReferences::ShowChangeUsernameAndAvatarPopup() {
    return Open<ChangeUsernameAndAvatarPopup>(changeUsernameAndAvatarPopup);
}

Ref<OtherCurrencyPopupBehavior> PopupReferences::ShowOtherCurrencyPopup(std::string_view title,
                                                                        std::string_view description, Callback onBuy,
                                                                        Callback onDismiss) {
    const auto popup = Open<OtherCurrencyPopupBehavior>(OtherCurrencyPopupRef, std::move(onDismiss));
    popup->Title->SetText(title);
    popup->Description->SetText(description);
    // Buying does not close the popup from here; `onBuy` or the popup has to see to that.
    popup->buyWithCurrency->AddListener(std::move(onBuy));
    return popup;
}
