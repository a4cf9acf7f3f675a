// The mission manager's end of a mission, from the check to the finish screen.

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/modes/RuleSet.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "guilds/BlockingGuildPopup.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "liveops/events/EventsManager.h"
#include "missions/daily/DailyMissionManager.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/model/MissionStateProcessor.h"
#include "missions/screens/MissionFinishedMenu.h"
#include "missions/screens/PrestigeMenu.h"
#include "shop/bundles/BundlesManager.h"
#include "state/save/GameStateManager.h"
#include "tutorial/StoryManager.h"
#include "tutorial/StoryMenu.h"

namespace {

constexpr float kVictorySeconds = 2;

bool IsDueToEnd(const Mission& mission) {
    if (mission.IsEvent() && mission.GetTimeLeftInEvent() <= TimeSpan::Zero()) return true;
    return LevelManager::instance()->GetCurrentLevel() > mission.nbLevels();
}

void TellEventsOfCompletion(Mission& mission) {
    if (mission.gameMode() == GameMode::Story) {
        EventsManager::OnStoryMissionCompletedByUser(mission);
        if (BundlesManager::exists()) BundlesManager::instance()->RequestRefresh();
    } else if (mission.IsInTower()) {
        EventsManager::OnTobMissionCompletedByUser(mission);
    } else if (mission.IsEvent()) {
        EventsManager::OnDailyMissionCompletedByUser(mission);
    }
}

}  // namespace

Future<void> MissionManager::CheckMissionEnd() {
    return StartTask(EndMissionIfDue());
}

Task<void> MissionManager::EndMissionIfDue() {
    const std::shared_ptr<Mission> mission = currentMission;
    // Whose time is up is not won. In the middle of a win, the schedule's end would have its stages paid again.
    if (mission && mission->IsEvent()) DailyMissionManager::instance()->UpdateDailies();
    if (!mission || !IsDueToEnd(*mission) || PrestigeManager::IsCashingIn()) co_return;
    if (mission->gameMode() == GameMode::Raid && !co_await ConfirmRaidNode(mission)) co_return;
    EndMission(*mission);
}

Task<bool> MissionManager::ConfirmRaidNode(std::shared_ptr<Mission> mission) {
    // The fight goes on behind a retreat. Its last stage counts only if the server does not release the node.
    if (PrestigeMenu::IsRetreating()) co_await Until([] { return !PrestigeMenu::IsRetreating(); });
    if (taskRun || mission != currentMission || PrestigeManager::IsCashingIn()) co_return false;
    taskRun = true;
    const Future<bool> confirmed = StartTask(GuildsRaidsManager::instance()->CompleteRaidNode(
        mission->missionId(), mission->nbLevels(), RaidScoreKind::Mission));
    co_await Until([&] { return confirmed.ready(); });
    taskRun = false;
    if (currentMission != mission) {
        // The player has just left, or the raid has ended and taken the battle with it. A refresh pays what was won.
        RaidManager::instance()->RequestRefresh();
        co_return false;
    }
    if (!confirmed.result()) {
        // The graph offers the won battle again, for when the server is back.
        MapManager::instance()->MapButtonClicked(true);
        co_return false;
    }
    for (const std::string& heroId : mission->heroesInMission())
        GuildsRaidsManager::instance()->AddHeroCooldown(heroId);
    co_return true;
}

void MissionManager::EndMission(Mission& mission) {
    const Ref<LevelManager> battle = LevelManager::instance();
    if (battle->currentGameRules) battle->currentGameRules->EndMission();
    NotificationCenter::PostNotification("MissionFinishedAnimation", "");
    StopGame();

    mission.SetCurrentLevel(battle->GetCurrentLevel());
    MissionStateProcessor::OnEndMission(MissionStateProcessor::MissionEndCondition::end, mission,
                                        HeroesManager::instance());
    mission.FinishMission();
    TellEventsOfCompletion(mission);
    mission.SaveUnclaimedBreadcrumbs();
    mission.CollectAllBreadcrumbsLeft(false);

    for (const Ref<Hero>& hero : Party()) {
        hero->InitializeHealth();
        hero->data->HeroSave().autoAssign = false;
    }
    if (mission.IsEvent()) DailyMissionManager::instance()->CompletedMission(mission);
    GameStateManager::Instance()->RequestSave();
    StartRoutine(MissionEndAnimations());
}

Routine MissionManager::MissionEndAnimations() {
    const std::shared_ptr<Mission> mission = currentMission;
    MapManager& map = *MapManager::instance();
    // That of the last win, if a goal's popup still keeps its celebration waiting.
    map.HoldBackNextCity(false);
    map.PrepareMissionUnlockAnimation(mission);
    map.CloseBattleScreens();
    for (const Ref<Hero>& hero : Party()) hero->Celebrate();

    co_await Seconds(kVictorySeconds);
    // A tower or a raid may have ended meanwhile, and taken the battle with it.
    if (!mission || mission != currentMission) co_return;

    if (StoryManager::instance()->MissionHasStory(mission->missionId(), "End")) {
        StoryMenu::instance()->ShowMissionFinishedStory();
    } else {
        MissionFinishedMenu::instance()->ShowMissionFinished();
    }
    NotificationCenter::PostNotification("MissionFinished", "");
}

void MissionManager::StopGame() {
    const Ref<LevelManager> battle = LevelManager::instance();
    battle->ResetZombies();
    battle->StopAllRoutines();
    battle->StopSendNodeProgress();
}
