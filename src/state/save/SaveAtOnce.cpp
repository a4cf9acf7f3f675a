#include "state/save/SaveAtOnce.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "state/save/GameStateManager.h"
#include "telemetry/ads/AdsManager.h"
#include "ui/popups/PopupReferences.h"

bool SaveAtOnce(bool gameEnds) {
    // First, since a video can raise what is owed, or make a new debt.
    if (AdsManager::exists()) AdsManager::instance()->PayIfEarned();
    GlobalCallbacks::OnDebtsDue.NotifyAction(gameEnds);
    GameStateManager::Instance()->RequestSave(true);
    return GameStateManager::Instance()->ForceSaveSynchronously();
}

bool SaveOrExplain(bool gameEnds) {
    // The first failure is told by itself, and so is another device that took over.
    const bool isKnownToFail = GameStateManager::Instance()->isSaveFailing();
    if (SaveAtOnce(gameEnds)) return true;
    if (isKnownToFail) GameStateManager::Instance()->ExplainFailingSaves();
    return false;
}

bool SaveBeforehand() {
    if (CloudManagerRunner::instance()->IsCloudSaveUnsettled()) {
        PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_cloud_save"),
                                                   Locale::GetString("String_cloud_unsettled"));
        return false;
    }
    return SaveOrExplain();
}

Task<bool> BackUpBeforehand() {
    if (!SaveBeforehand()) co_return false;
    if (co_await CloudManagerRunner::instance()->backup().ArrivalInTime()) co_return true;
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_cloud_save"),
                                               Locale::GetString("String_backup_failed"));
    co_return false;
}
