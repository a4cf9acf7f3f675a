#pragma once

#include "guilds/raids/model/RaidRecords.h"

// How far another member's mission has come by itself since their last report.
class MissionEstimate {
public:
    static constexpr int kStepSeconds = 5;

    // Nothing for a report that has no mission or no pace.
    static std::optional<MissionEstimate> From(const OfflineProgressDatabaseNode& report, int wavesPerStage,
                                               int64_t now);

    int stagesCleared() const { return stagesCleared_; }
    bool IsBlocked() const { return total < elapsed; }
    void Step();

private:
    int stagesCleared_ = 0;
    // In seconds. The total is the time that all the waves within the squad's strength take.
    int64_t elapsed = 0, total = 0;
    float stageSeconds = 0, intoStage = 0;
};

// A supply run's clock, in whole seconds.
struct SupplyRunClock {
    static SupplyRunClock Now(const MineOfflineProgress& run);

    bool IsFinished() const { return elapsed >= total; }
    float Fill() const { return IsFinished() ? 1 : static_cast<float>(elapsed) / static_cast<float>(total); }
    // The time left, or that it is completed.
    std::string Text() const;

    int64_t elapsed = 0, total = 0;
};
