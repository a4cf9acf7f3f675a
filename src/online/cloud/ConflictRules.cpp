#include "online/cloud/ConflictRules.h"

#include "engine/base/Strings.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace ConflictRules {
namespace {

Outcome Because(std::string_view reason, Outcome outcome) {
    AnalyticsManager::SendCloudFlowEvent(reason);
    return outcome;
}

// In doubles, which no stored number can overflow.
double SecondsAhead(std::string_view one, std::string_view other) {
    return static_cast<double>(Strings::TryParse<int64_t>(one).value_or(0)) -
           static_cast<double>(Strings::TryParse<int64_t>(other).value_or(0));
}

bool HasNothingNew(const AccountConflictInfo& cloud, const AccountConflictInfo& local, const SaveLineage& lineage) {
    if (lineage.supersedes.Contains(cloud.saveId) || lineage.leftElsewhere.Contains(cloud.saveId)) return true;
    // Earlier versions gave no id. This may be what the one on this device left there.
    return cloud.saveId.empty() && cloud.qsdid == local.qsdid && SecondsAhead(cloud.timePlayed, local.timePlayed) <= 0;
}

}  // namespace

Outcome Decide(const AccountConflictInfo& local, const AccountConflictInfo& cloud, const SaveLineage& lineage) {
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

    if (HasNothingNew(cloud, local, lineage))
        return Because("Everything checks, local uploads. Local save is newer", Outcome::KeepLocal);
    // Either save would cost the other's progress. Despite its name, the variable holds for every device.
    const std::string& shared = lineage.playedWhenShared;
    const bool wentOn =
        shared.empty() || SecondsAhead(local.timePlayed, shared) > GameVars::cloudSaveGracePeriodSameDeviceSeconds;
    // As after the server was restored from a backup. A shorter game that came later was chosen on another device.
    const bool cloudWentBack =
        SecondsAhead(shared, cloud.timePlayed) > 0 && SecondsAhead(local.saveTs, cloud.saveTs) > 0;
    if (wentOn || cloudWentBack) return Because("Showing account conflict popup.", Outcome::AskPlayer);
    return Because("Cloud save is more advanced in time then the local one (with 30sec), downloading the cloud save.",
                   Outcome::UseCloud);
}

}  // namespace ConflictRules
