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
    // Versions that gave no id went by the time alone.
    if (cloud.saveId.empty()) return SecondsAhead(cloud.timePlayed, local.timePlayed) <= 0;
    return lineage.supersedes.Contains(cloud.saveId);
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
    // Either save would cost the other's progress.
    if (SecondsAhead(local.timePlayed, lineage.playedWhenShared) > GameVars::cloudSaveGracePeriodSameDeviceSeconds)
        return Because("Showing account conflict popup.", Outcome::AskPlayer);
    return Because("Cloud save is more advanced in time then the local one (with 30sec), downloading the cloud save.",
                   Outcome::UseCloud);
}

}  // namespace ConflictRules
