#include "guilds/raids/screens/graph/RaidMissionProgress.h"

#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/GuildViews.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/idle/OfflineProgressionWindow.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionOfflineIndicator.h"
#include "online/session/OnlineManager.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(RaidMissionProgress)
REGISTER_ACTIONS(RaidMissionProgress, ShowOfflineProgressWindow)

void RaidMissionProgress::Initialize(std::string_view playerId) {
    refreshing.Stop();
    ownMission = nullptr;
    levelReached = maxLevelReached = 0;
    offlineProgressionPace = GameVars::offlineProgressPace();
    offlineIndicator->gameObject().SetActive(false);
    progressBar->gameObject().parent()->SetActive(false);

    const MemberInfo* member = OnlineManager::GuildApi()->GetMemberInfoByPlayerId(playerId);
    gameObject().SetActive(member != nullptr);
    if (!member) return;
    isOwn = GuildViews::IsOwn(*member);
    progressHolderImage->SetSprite(isOwn ? localPlayerBg : otherPlayerBg);
    GuildViews::ShowAvatar(*playerAvatar, *member);
    playerNameText->SetText(GuildViews::NameOf(*member));
    playerNameText->SetColor(isOwn ? GuildViews::kGold : Colors::kWhite);
}

void RaidMissionProgress::StartRefreshOfflineIndicator(Mission& mission, const Report& report) {
    if (!report || !gameObject().activeInHierarchy()) return;
    if (isOwn) {
        ownMission = &mission;
        refreshing = StartRoutine(FollowOwnMission());
    } else if (const auto estimate = MissionEstimate::From(*report, mission.waves(), TimerUtility::CurrentTs())) {
        offlineProgressionPace = report->mission->last_progression_info.offline_pace;
        maxLevelReached = report->mission->max_progression_info.level_reached;
        refreshing = StartRoutine(FollowEstimate(*estimate, mission.nbLevels()));
    }
}

Routine RaidMissionProgress::FollowOwnMission() {
    using enum Mission::GetOfflineProgressionOptions;
    // The server may still have the player in a mission that the device has ended.
    while (ownMission->started() && !ownMission->finished()) {
        const auto progress = ownMission->GetOfflineProgression(CurrentProgress);
        const bool isBlocked = progress.levelCount >= MissionManager::instance()->GetMaxLevelCountOffline(*ownMission);
        offlineProgressionPace =
            OfflineProgressionManager::GetOfflinePaceForTimestamp(TimerUtility::CurrentTime(), *ownMission);
        maxLevelReached = ownMission->GetOfflineProgression(MaximumAchievable).levelReached;
        levelReached = progress.levelReached - 1;
        SetProgressBar(levelReached, ownMission->nbLevels());
        offlineIndicator->Show(*ownMission, isBlocked);
        if (isBlocked) co_return;
        co_await Seconds(MissionEstimate::kStepSeconds);
    }
}

Routine RaidMissionProgress::FollowEstimate(MissionEstimate estimate, int missionLevels) {
    offlineProgressionPace == GameVars::offlineProgressPace() ? offlineIndicator->SetAdvance()
                                                              : offlineIndicator->SetSpeedup();
    while (true) {
        levelReached = estimate.stagesCleared();
        SetProgressBar(levelReached, missionLevels);
        if (estimate.IsBlocked()) co_return offlineIndicator->SetBlocked();
        co_await Seconds(MissionEstimate::kStepSeconds);
        estimate.Step();
    }
}

void RaidMissionProgress::StartRefreshBarrierTime(const MiningMission& supplyRun, const Report& report) {
    if (!report || !gameObject().activeInHierarchy()) return;
    if (isOwn) {
        // Read at every step, as a paid skip changes nothing in the room.
        refreshing = StartRoutine(RefreshBarrierTime([&supplyRun] {
            return *GuildsRaidsManager::NodeProgressOf(supplyRun, supplyRun.startTime).mine_offline_info;
        }));
    } else if (report->barrier) {
        refreshing = StartRoutine(RefreshBarrierTime([times = *report->barrier] { return times; }));
    }
}

Routine RaidMissionProgress::RefreshBarrierTime(std::function<MineOfflineProgress()> times) {
    while (true) {
        const SupplyRunClock clock = SupplyRunClock::Now(times());
        ShowBar(clock.Fill(), clock.Text());
        if (clock.IsFinished()) co_return;
        co_await Seconds(1);
    }
}

void RaidMissionProgress::SetProgressBar(int displayLevel, int missionLevels) {
    displayLevel = std::clamp(displayLevel, 0, missionLevels);
    offlineIndicator->gameObject().SetActive(true);
    ShowBar(static_cast<float>(displayLevel) / missionLevels, fmt::format("{}/{}", displayLevel, missionLevels));
}

void RaidMissionProgress::ShowBar(float fill, std::string_view text) {
    progressBar->gameObject().parent()->SetActive(true);
    progressBar->SetFillAmount(fill);
    progressBarText->SetText(text);
}

OfflineProgressDatabaseNode RaidMissionProgress::GetOfflineProgress() const {
    return {.mission = MissionOfflineProgress{{.level_reached = levelReached, .offline_pace = offlineProgressionPace},
                                              {.level_reached = maxLevelReached}}};
}

void RaidMissionProgress::ShowOfflineProgressWindow() {
    if (ownMission)
        MapManager::instance()->offlineProgressionWindow->Show(*ownMission, offlineIndicator->transform().position());
}
