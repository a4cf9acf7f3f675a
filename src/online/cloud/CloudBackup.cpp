#include "online/cloud/CloudBackup.h"

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/hosted/FirebaseApi.h"
#include "online/session/GvOnlineClientApi.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(CloudBackup)

namespace {

bool IsSignedIn() {
    return CloudManagerRunner::instance()->IsCloudSaveReady();
}

}  // namespace

void CloudBackup::OnCreate() {
    GlobalCallbacks::OnAnotherDeviceLoggedIn.Register(this, &CloudBackup::StopAllRoutines);
    uploads = StartRoutine(KeepUpToDate());
}

void CloudBackup::Take(std::string save, bool atOnce) {
    newestSave = std::move(save);
    ++newest;
    if (atOnce) lastUploadTs = 0;
}

Routine CloudBackup::KeepUpToDate() {
    while (true) {
        co_await Until([this] {
            return lastArrived < newest && CanUpload() &&
                   TimerUtility::CurrentTs() > lastUploadTs + GameVars::cloudSaveCooldown.Value();
        });
        const int sent = newest;
        const int64_t saveTs = lastUploadTs = TimerUtility::CurrentTs();
        const int64_t timePlayed = GameStateManager::Instance()->TimePlayed();
        const bool arrived = co_await Upload(newestSave, saveTs);
        lastTried = sent;
        if (!arrived) continue;
        lastArrived = sent;
        if (IsSignedIn()) shared = {std::to_string(saveTs), std::to_string(timePlayed)};
    }
}

bool CloudBackup::CanUpload() {
    return OnlineManager::exists() && OnlineManager::instance()->IsLoggedIn() &&
           OnlineManager::instance()->IsCurrentTimeValid() && !CloudManagerRunner::instance()->IsCloudSaveUnsettled();
}

Task<bool> CloudBackup::Upload(std::string save, int64_t saveTs) {
    const CloudManagerRunner& cloud = *CloudManagerRunner::instance();
    const std::optional<std::string> user = cloud.HostedUserId();
    const FTUE_Step summons = GameLoadingManager::instance()->ftueProgess.ValueOr(FtueType::BigSummonTutorial);
    if (!user || (cloud.FirebaseInstance()->IsAnonymous() && summons < FTUE_Step::endBigSummonTutorial))
        co_return false;
    // While this device had no connection, another may have taken over and uploaded a newer save. The game's server
    // tells of it.
    if (!cloud.FirebaseInstance()->IsAnonymous() && !(co_await GvOnlineClientApi::GetTime()).payload) co_return false;
    // Another user may have signed in meanwhile.
    if (cloud.HostedUserId() != user || !CanUpload()) co_return false;
    const auto arrived = co_await cloud.FirebaseInstance()->UploadSave(std::move(save), saveTs);
    co_return arrived.has_value() && cloud.HostedUserId() == user;
}

Task<> CloudBackup::Arrival() {
    if (IsSignedIn()) co_await Until([this, save = newest] { return lastArrived >= save; });
}

Task<bool> CloudBackup::ArrivalInTime() {
    constexpr double kLongestWaitSeconds = 10;
    if (!IsSignedIn()) co_return true;
    const int save = newest;
    const double deadline = Time::unscaledNow() + kLongestWaitSeconds;
    co_await Until([&] { return lastTried >= save || Time::unscaledNow() >= deadline; });
    co_return lastArrived >= save;
}

void CloudBackup::UploadLastSave() {
    constexpr double kLongestWaitSeconds = 2;
    const bool hasConnection = CanUpload() && lastArrived == lastTried;
    if (!IsSignedIn() || !hasConnection) return;
    lastUploadTs = 0;
    uploads.GoOnAlone([this] { return lastTried == newest; }, kLongestWaitSeconds);
}
