#include "missions/model/MissionStateProcessor.h"

#include "core/time/TimerUtility.h"
#include "liveops/events/EventsManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionId.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/goals/GoalManager.h"

namespace {

void ForgetMissionRecords() {
    MissionStateProcessor::MaxStagesReachedStory = MissionStateProcessor::MaxStagesReachedStory_HardMode = 0;
    MissionStateProcessor::lastCompletedMission.clear();
}

}  // namespace

ON_ENGINE_RESET(ForgetMissionRecords)

void MissionStateProcessor::OnEndMission(MissionEndCondition condition, Mission& mission,
                                         HeroesManager* heroesManager) {
    const int64_t seconds = TimerUtility::GetRoundedTotalSeconds(TimerUtility::CurrentTime() - mission.startTime());
    if (seconds >= 0) mission.save->history_TotalSeconds += seconds;

    const bool isStory = mission.gameMode() == GameMode::Story;
    if (isStory) {
        int& best = mission.HardMode() ? MaxStagesReachedStory_HardMode : MaxStagesReachedStory;
        best = std::max(best, mission.currentLevel() - 1);
    }

    switch (condition) {
        case MissionEndCondition::timer_expired: EventsManager::OnDailyMissionTimerExpired(mission); break;
        case MissionEndCondition::end:
            if (mission.IsEvent()) EventsManager::OnDailyMissionCompleted(mission);
            if (isStory) GoalManager::instance()->TriggerMissionCompletion(mission.missionId());
            lastCompletedMission = mission.missionId();
            break;
        case MissionEndCondition::prestige:
            ++mission.save->prestigeCount;
            EventsManager::OnMissionCashedIn(mission);
            break;
    }

    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    analytics->SendMissionEndEvent(condition, mission, heroesManager);
    analytics->MissionUnlockedEvent(mission.missionId(), mission.HardMode());
    if (mission.missionId() == MissionId::FTUE) analytics->SendAdjustEvent("tutorial_complete");
}
