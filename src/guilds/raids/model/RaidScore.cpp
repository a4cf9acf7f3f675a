#include "guilds/raids/model/RaidScore.h"

#include "engine/base/Math.h"

int ComputeRaidNodeScore(int progress, DateTime startedAt, DateTime endedAt, RaidScoreKind kind, int minutesPerStage) {
    const bool isMission = kind == RaidScoreKind::Mission;
    if (!isMission && kind != RaidScoreKind::Barrier) return 0;
    const float elapsed = std::max(static_cast<float>((endedAt - startedAt).totalMinutes()), 0.f);
    const auto budget = static_cast<float>(isMission ? int64_t{progress} * minutesPerStage : progress);
    const float bonus = budget > 0 ? std::max(1 - elapsed / budget, 0.f) : 0;
    return Math::CeilToInt((bonus + 1) * static_cast<float>(progress) * (isMission ? 1 : 0.5f));
}
