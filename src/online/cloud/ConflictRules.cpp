#include "online/cloud/ConflictRules.h"

#include "core/util/CommonUtils.h"
#include "engine/base/Strings.h"
#include "engine/platform/Platform.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace ConflictRules {
namespace {

constexpr char kLastVersionWithoutDeviceId[] = "1.0.2";
constexpr char kLocalIsNewer[] = "Everything checks, local uploads. Local save is newer";

Outcome Because(std::string_view reason, Outcome outcome) {
    AnalyticsManager::SendCloudFlowEvent(reason);
    return outcome;
}

// In doubles, which no stored number can overflow.
double SecondsAhead(std::string_view one, std::string_view other) {
    return static_cast<double>(Strings::TryParse<int64_t>(one).value_or(0)) -
           static_cast<double>(Strings::TryParse<int64_t>(other).value_or(0));
}

bool IsSameDevice(const AccountConflictInfo& local, const AccountConflictInfo& cloud) {
    if (!cloud.qsdid.empty()) return cloud.qsdid == local.qsdid;
    return CommonUtils::CompareVersions(Platform::kAppVersion, kLastVersionWithoutDeviceId) !=
           VersionCompareResult::Newer;
}

Outcome OnSameDevice(double playedAhead, double savedAhead) {
    AnalyticsManager::SendCloudFlowEvent("Same device detected.");
    const int grace = GameVars::cloudSaveGracePeriodSameDeviceSeconds.Value();
    if (playedAhead <= grace || savedAhead <= grace) return Because(kLocalIsNewer, Outcome::KeepLocal);
    return Because("Cloud save is newer!... possible cheater, loading most advanced save to minimize exploits.",
                   Outcome::UseCloud);
}

Outcome OnDifferentDevices(double playedAhead, double playedSinceShared, bool hasCloudGoneOn) {
    AnalyticsManager::SendCloudFlowEvent("Different devices conflict.");
    constexpr char kAsking[] = "Showing account conflict popup.";
    const auto grace = static_cast<float>(GameVars::cloudSaveGracePeriodDifferentDeviceSeconds.Value());
    if (std::abs(static_cast<float>(playedAhead)) > grace) return Because(kAsking, Outcome::AskPlayer);
    if (!hasCloudGoneOn) return Because(kLocalIsNewer, Outcome::KeepLocal);
    // Either save would cost the other's progress.
    if (playedSinceShared > GameVars::cloudSaveGracePeriodSameDeviceSeconds.Value())
        return Because(kAsking, Outcome::AskPlayer);
    return Because("Cloud save is more advanced in time then the local one (with 30sec), downloading the cloud save.",
                   Outcome::UseCloud);
}

}  // namespace

Outcome Decide(const AccountConflictInfo& local, const AccountConflictInfo& cloud, const SharedSave& shared) {
    if (local.playerId.empty()) {
        CrashlyticsManager::LogCustom("local player is null");
        return Because("Local player id is null.", Outcome::LogOut);
    }
    if (cloud.playerId.empty()) {
        CrashlyticsManager::LogCustom("FirebaseCloudProvider.TestForAccountConflict cloud player id is null");
        return Because("Cloud player id is null", Outcome::AskPlayer);
    }
    if (cloud.priority == AccountConflictInfo::kCloudWins)
        return Because("We have a priority save on the cloud, load the cloud save automatically", Outcome::UseCloud);
    if (cloud.priority == AccountConflictInfo::kPlayerDecides) {
        return Because("We have a priority save on the cloud, show account conflict popup to let the player decide.",
                       Outcome::AskPlayer);
    }
    if (cloud.playerId != local.playerId) return Because("Show account conflict popup.", Outcome::AskPlayer);

    const double playedAhead = SecondsAhead(cloud.timePlayed, local.timePlayed);
    if (IsSameDevice(local, cloud)) return OnSameDevice(playedAhead, SecondsAhead(cloud.saveTs, shared.saveTs));
    return OnDifferentDevices(playedAhead, SecondsAhead(local.timePlayed, shared.timePlayed),
                              cloud.saveTs != shared.saveTs);
}

}  // namespace ConflictRules
