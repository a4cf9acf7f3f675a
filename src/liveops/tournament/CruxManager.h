#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "liveops/tournament/CruxInfo.h"

// Pending(tournament)
class CruxManager : public LoomSingleton<CruxManager> {
public:
    std::optional<DateTime> TournamentEndTime() const { return std::nullopt; }
    float GetStatValue(Crux::UpgradeType upgradeType) const { return 1; }
    bool HasValidTournamentAndValidTime() const { return false; }
    static constexpr char FakeCruxMissionId[] = "Miss_ZiRU_01";

    int GetTournamentId() const { return 0; }
    int GetJoinedTier() const { return -1; }
    int GetNbRunsInCurrentTournament() const { return 0; }
    int GetCurrentRankInJoinedTournament() const { return -1; }
    int64_t GetCurrentScoreInJoinedTournament() const { return 0; }
    int GetUpgradeLevel(Crux::UpgradeType type) { return 0; }
    std::optional<std::string> joinedBucketId;
    bool IsCruxUnlocked() const { return false; }
    bool HasValidTournamentData() const { return false; }
};
