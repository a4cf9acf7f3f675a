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

    bool IsCruxUnlocked() const { return false; }
    bool HasValidTournamentData() const { return false; }
};
