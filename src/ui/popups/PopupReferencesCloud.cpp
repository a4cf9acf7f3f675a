/*
 * Opens the popups about cloud saves and accounts, each from its own template.
 * SocialClients::apple decides between two templates for settings and for login, read anew at each
 * call. The conflict popup gets its data after it is open, while the others need nothing more from
 * here.
 */
#include "engine/ui/Canvas.h"
#include "online/cloud/screens/AccountConflictPopup.h"
#include "online/cloud/screens/CloudSavePopups.h"
#include "online/social/SocialClients.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/popups/PopupReferences.h"

Ref<AccountConflictPopup> PopupReferences::ShowAccountConflict(const ConflictInfo& i_localInfo,
                                                               const ConflictInfo& i_onlineInfo) {
    const auto popup = Open<AccountConflictPopup>(accountConflictRef);
    // Local comes first and online second; both have the same type, so the compiler would not
    // notice a swap.
    popup->SetConflictData(i_localInfo, i_onlineInfo);
    return popup;
}

Ref<CloudSaveSettingsPopup> PopupReferences::ShowCloudSaveSettingsPopup() {
    // Both templates must carry the same popup class, since Open looks for that one component on
    // whichever is chosen.
    return Open<CloudSaveSettingsPopup>(SocialClients::apple ? cloudSaveSettingsPopup
                                                             : cloudSaveSettingsPopupOnlyFacebook);
}

Ref<CloudSaveLoginPopup> PopupReferences::ShowCloudSaveLoginPopup() {
    return Open<CloudSaveLoginPopup>(SocialClients::apple ? cloudSaveLoginPopup : cloudSaveLoginPopupOnlyFacebook);
}

Ref<CloudSaveChangeProviderPopup> PopupReferences::ShowCloudSaveChangeProvider() {
    return Open<CloudSaveChangeProviderPopup>(cloudSaveChangeProviderPopup);
}

void PopupReferences::ShowCloudLoginReminderPopup(Callback onDismiss) {
    // Counts showings, not answers: the index goes up before the popup opens, however the player
    // then leaves it.
    ++GameLoadingManager::instance()->cloudLoginReminderIndex;
    Open<CloudLoginReminderPopup>(cloudLoginReminderTemplate, std::move(onDismiss));
}
