#include "guilds/raids/screens/graph/RaidProgressEstimates.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"

std::optional<MissionEstimate> MissionEstimate::From(const OfflineProgressDatabaseNode& report, int wavesPerStage,
                                                     int64_t now) {
    if (!report.mission) return std::nullopt;
    const auto& [last, furthest] = *report.mission;
    const float pace = last.offline_pace;
    if (wavesPerStage <= 0 || !(pace > 0)) return std::nullopt;

    MissionEstimate estimate;
    estimate.stageSeconds = pace * wavesPerStage;
    estimate.total = Math::TruncateToLong(pace * furthest.wave_count);
    estimate.elapsed = std::max<int64_t>(now - report.timestamp, 0);
    // The waves beyond whole stages are what was left of the stage under way.
    if (const int oddWaves = furthest.wave_count % wavesPerStage;
        oddWaves >= 1 && estimate.elapsed < estimate.stageSeconds)
        estimate.elapsed = Math::TruncateToLong(pace * (wavesPerStage - oddWaves));
    const int gained = estimate.elapsed < estimate.total ? Math::TruncateToInt(estimate.elapsed / estimate.stageSeconds)
                                                         : furthest.level_count;
    estimate.stagesCleared_ = last.level_reached - 1 + gained;
    estimate.intoStage = std::fmod(static_cast<float>(estimate.elapsed), estimate.stageSeconds);
    return estimate;
}

void MissionEstimate::Step() {
    elapsed += kStepSeconds;
    intoStage += kStepSeconds;
    if (intoStage < stageSeconds) return;
    intoStage = 0;
    ++stagesCleared_;
}

SupplyRunClock SupplyRunClock::Now(const MineOfflineProgress& run) {
    return {.elapsed = TimerUtility::CurrentTs() - run.start_ts, .total = run.end_ts - run.start_ts};
}

std::string SupplyRunClock::Text() const {
    return IsFinished() ? Locale::GetString("String_completed") : TimerUtility::FormatSeconds(total - elapsed);
}
