#include "state/save/SaveAtOnce.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/session/OnlineManager.h"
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

Task<bool> IsBackedUpInTime() {
    constexpr double kLongestWaitSeconds = 10;
    const auto backedUp = std::make_shared<bool>(false);
    GameStateManager::Instance()->TellOnceBackedUp([backedUp] { *backedUp = true; });
    const auto isTimeKnown = [] { return OnlineManager::instance()->IsCurrentTimeValid(); };
    const auto isOver = [&, deadline = Time::unscaledNow() + kLongestWaitSeconds] {
        return *backedUp || Time::unscaledNow() >= deadline;
    };
    // Right after a return to the game, the save could not go up yet.
    if (!isTimeKnown()) {
        co_await Until([&] { return isOver() || isTimeKnown(); });
        if (!*backedUp) SaveAtOnce();
    }
    co_await Until(isOver);
    co_return *backedUp;
}
