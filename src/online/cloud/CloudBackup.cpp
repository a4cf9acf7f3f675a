#include "online/cloud/CloudBackup.h"

#include <thread>

#include "core/events/GlobalCallbacks.h"
#include "engine/codec/Crypto.h"
#include "engine/scene/Engine.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/hosted/FirebaseApi.h"
#include "online/session/GvOnlineClientApi.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(CloudBackup)

namespace {

constexpr int kMostIds = 20;
// Each visit to another account may add that many.
constexpr int kMostIdsElsewhere = 10 * kMostIds;

bool IsSignedIn() {
    return CloudManagerRunner::instance()->IsCloudSaveReady();
}

// Not while it is being settled which save goes on.
bool IsSignedOut() {
    return !IsSignedIn() && !CloudManagerRunner::instance()->IsCloudSaveUnsettled();
}

bool HasSummoned() {
    return GameLoadingManager::instance()->ftueProgess.ValueOr(FtueType::BigSummonTutorial) >=
           FTUE_Step::endBigSummonTutorial;
}

}  // namespace

void CloudBackup::OnCreate() {
    GlobalCallbacks::OnAnotherDeviceLoggedIn.Register(this, &CloudBackup::StopAllRoutines);
    StartRoutine(KeepUpToDate()).GoOnWhilePaused();
}

void CloudBackup::GoOnFrom(SaveLineage loadedSave) {
    lineage_ = std::move(loadedSave);
    // It may have been uploaded right before the game ended.
    Supersede(lineage_.id);
}

const SaveLineage& CloudBackup::BeginSave() {
    lineage_.id = Crypto::NewGuid();
    return lineage_;
}

void CloudBackup::Take(std::string save, bool atOnce) {
    newest = {newest.number + 1, std::move(save),
              AccountConflictInfo::FromLocal(GameStateManager::Instance()->LastSaveTs())};
    if (atOnce) nextUpload = 0;
}

void CloudBackup::UseCloudOf(std::string user) {
    // Earlier versions did not say whose cloud it was.
    if (!lineage_.user.empty() && lineage_.user != user) {
        List<std::string>& left = lineage_.leftElsewhere;
        left.Append(std::exchange(lineage_.supersedes, {}));
        if (left.count() > kMostIdsElsewhere) left.erase(left.begin(), left.end() - kMostIdsElsewhere);
        lineage_.playedWhenShared.clear();
    }
    lineage_.user = std::move(user);
}

void CloudBackup::Supersede(std::string id) {
    lineage_.supersedes.push_back(std::move(id));
    // The first is the last that surely arrived. Few of those after it did, and their replies were lost.
    if (lineage_.supersedes.count() > kMostIds) lineage_.supersedes.RemoveAt(1);
}

Routine CloudBackup::KeepUpToDate() {
    while (true) {
        co_await Until(
            [this] { return lastArrived < newest.number && CanUpload() && Time::unscaledNow() >= nextUpload; });
        // While this device had no connection, another may have taken over. The game's server tells of it.
        const bool isConnected = IsSignedOut() || (co_await GvOnlineClientApi::GetTime()).payload;
        // The player may have signed in or out meanwhile.
        if (!CanUpload()) continue;
        nextUpload = Time::unscaledNow() + GameVars::cloudSaveCooldown;
        const Copy copy = newest;
        if (isConnected && co_await Upload(copy)) lastArrived = copy.number;
        lastTried = copy.number;
    }
}

bool CloudBackup::CanUpload() {
    return OnlineManager::exists() && OnlineManager::instance()->IsLoggedIn() &&
           CloudManagerRunner::instance()->HostedUserId() && (IsSignedOut() ? HasSummoned() : IsSignedIn());
}

Task<bool> CloudBackup::Upload(Copy copy) {
    CloudManagerRunner& cloud = *CloudManagerRunner::instance();
    const std::optional<std::string> user = cloud.HostedUserId();
    if (IsSignedOut()) co_return (co_await cloud.FirebaseInstance()->UploadSave(copy.save, copy.label, {})).has_value();

    // At once, as a save that is written before this one arrives must know of it.
    Supersede(copy.label.saveId);
    try {
        const auto arrived = co_await cloud.FirebaseInstance()->UploadSave(copy.save, copy.label, lineage_.supersedes);
        if (!arrived || cloud.HostedUserId() != user) co_return false;
    } catch (const Hosted::Error&) {
        // The other device's last save was still on its way when this one looked for it.
        cloud.LookAtCloudSaveAgain();
        co_return false;
    }
    lineage_.supersedes = {copy.label.saveId};
    // It may have been on its way since before the player signed out, got something and signed in again.
    if (copy.number >= lastUnshared) lineage_.playedWhenShared = copy.label.timePlayed;
    co_return true;
}

Task<> CloudBackup::Arrival() {
    const int save = newest.number;
    co_await Until([this, save] { return IsSignedOut() || lastArrived >= save; });
    if (IsSignedOut()) DoWithoutCloud(save);
}

Task<bool> CloudBackup::ArrivalInTime() {
    constexpr double kLongestWaitSeconds = 10;
    const int save = newest.number;
    co_await Until([&] { return IsSignedOut() || lastTried >= save; }, kLongestWaitSeconds);
    if (!IsSignedOut()) co_return lastArrived >= save;
    DoWithoutCloud(save);
    co_return true;
}

// As if the cloud had never held this game, which makes the next sign-in ask before it is given up.
void CloudBackup::DoWithoutCloud(int save) {
    lastUnshared = std::max(lastUnshared, save);
    if (!std::exchange(lineage_.playedWhenShared, "").empty()) SaveAtOnce();
}

void CloudBackup::UploadLastSave() {
    constexpr std::chrono::seconds kLongestWait(2);
    if (!IsSignedIn() || !CanUpload() || lastArrived == newest.number) return;
    const auto deadline = std::chrono::steady_clock::now() + kLongestWait;
    while (lastTried < newest.number && std::chrono::steady_clock::now() < deadline) {
        Engine::StepPaused();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    if (lastArrived < newest.number) return;
    // So that the next launch knows what has arrived.
    GameStateManager::Instance()->RequestSave();
    GameStateManager::Instance()->ForceSaveSynchronously();
}
