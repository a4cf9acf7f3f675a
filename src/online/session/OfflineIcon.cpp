#include "online/session/OfflineIcon.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(OfflineIcon)
REGISTER_ACTIONS(OfflineIcon, ShowOfflineMessage)

void OfflineIcon::ShowOfflineMessage() {
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_connection_error"),
                                               Locale::GetString("String_offline_state"));
}

void OfflineIcon::OnUpdate() {
    if (!MissionManager::exists() || !OnlineManager::exists()) return;
    if (OnlineManager::instance()->IsCurrentTimeValid() ||
        !MissionManager::instance()->IsMissionFinished(MissionId::FTUE))
        return icon->SetActive(false);
    if (icon->activeSelf() || (refreshTimer -= Time::delta()) > 0) return;
    icon->SetActive(true);
    refreshTimer = refreshTimeout;
    if (!applicationPaused) GlobalCallbacks::OnOffineIconActivated.NotifyAction();
}

void OfflineIcon::OnPause(bool paused) {
    if (!paused) Hide();
    applicationPaused = paused;
}

void OfflineIcon::Hide() {
    icon->SetActive(false);
    refreshTimer = refreshTimeout;
}
