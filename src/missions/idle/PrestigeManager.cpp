#include "missions/idle/PrestigeManager.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "core/time/TimerUtility.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"
#include "missions/model/MissionStateProcessor.h"
#include "missions/screens/PrestigeMenu.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(PrestigeManager)

namespace {

constexpr int kLastStageWithoutNuggets = 10;
constexpr float kVignetteSeconds = 1;
constexpr float kRunOffSeconds = 1.5f;
constexpr float kCurtainFadeSeconds = 0.5f;
constexpr float kCurtainSeconds = 1;

void FadeCurtainIn(Image& curtain, Color color, float seconds) {
    Tween::KillAllOf(&curtain);
    curtain.SetColor(color);
    curtain.SetAlpha(0);
    curtain.gameObject().SetActive(true);
    Tween::Fade(curtain, 1, seconds);
}

void RecordRun(Mission& mission) {
    MissionSave& save = *mission.save;
    save.finishedAt = TimerUtility::CurrentTime();
    save.history_Ticks = (save.finishedAt - save.startTime).ticks();
    save.hystory_Nuggets = PrestigeManager::CanPrestige() ? RewardsManager::instance()->GetPrestigeNuggetsReward() : 0;
    save.hystory_Stage = mission.currentLevel();
}

// A daily mission that ran out under the player has ended already.
void CountAsCashIn(Mission& mission) {
    if (mission.IsEvent() && !mission.started()) return;
    MissionStateProcessor::OnEndMission(MissionStateProcessor::MissionEndCondition::prestige, mission,
                                        HeroesManager::instance());
    AnalyticsManager::instance()->SendAdjustEvent("cash_in");
}

void TrackTowerBail(const Mission& mission) {
    if (!mission.IsInTower()) return;
    const TowerManagerGeneric& tower = *TowersManager::instance()->GetTowerManager(mission.gameMode());
    if (tower.State() != TowerState::Active) return;
    AnalyticsManager::instance()->TrackTowerMissionBail(
        tower.FindNode<TowerEvent::NodeDataMission>(mission.missionId()), tower.GetActiveInstanceId(),
        tower.towerName());
}

void SendEveryoneOff() {
    for (Hero* hero : Party()) {
        // Some abilities hold a hero to the spot.
        if (hero->ability) hero->ability->Interrupt();
        hero->Revive();
        hero->ChangeState(hero->runState);
        hero->currentTarget = nullptr;
    }
    LevelManager::instance()->OverrunParty();
}

void StartOver(Mission& mission) {
    for (Hero* hero : Party()) {
        hero->data->SetHeroLevel(1);
        hero->data->HeroSave().heroLevelIncrement = 0;
        hero->data->ResetHealthAndAbilitiesStatus();
    }
    mission.ResetMissionProgress();
    mission.save->started = mission.save->finished = false;
    mission.heroesInMission().clear();
    AnalyticsManager::instance()->UpdateMissionStatus();
    for (Hero* hero : Party()) {
        hero->data->SetAttachedToMission("");
        hero->data->HeroSave().autoAssign = false;
    }
}

}  // namespace

OrderedMap<std::string, GVNumber>& PrestigeManager::prestigeLevels() {
    return GameLoadingManager::instance()->prestigeDictionary;
}

bool PrestigeManager::CanPrestige() {
    const LevelManager& battle = *LevelManager::instance();
    return !MissionManager::instance()->IsFTUEMissionActive() && battle.IsMissionOngoing() &&
           battle.GetCurrentLevel() > kLastStageWithoutNuggets;
}

void PrestigeManager::ExecutePrestige() {
    if (IsCashingIn() || !MissionManager::CurrentMission()) return;
    LevelManager::instance()->StopAllRoutines();
    NotificationCenter::PostNotification("InvalidateCache");
    MapManager::instance()->CloseBattleScreens();
    cashIn = StartRoutine(StartPrestigeAnimation());
}

Routine PrestigeManager::StartPrestigeAnimation() {
    const std::shared_ptr<Mission> mission = MissionManager::instance()->currentMission;
    const Ref<Image> vignette = PrestigeMenu::instance()->vignette;
    FadeCurtainIn(*vignette, Colors::kWhite, kVignetteSeconds);
    co_await Seconds(kVignetteSeconds);
    // A tower or a raid may have ended meanwhile, and taken the battle with it.
    if (MissionManager::instance()->currentMission != mission) co_return vignette->gameObject().SetActive(false);

    ProcessPrestigeMissionStatus();
    co_await Seconds(kRunOffSeconds);

    vignette->gameObject().SetActive(false);
    const Ref<Image> blackScreen = PrestigeMenu::instance()->blackScreen;
    FadeCurtainIn(*blackScreen, Colors::kBlack, kCurtainFadeSeconds);
    co_await Seconds(kCurtainSeconds);

    LevelManager::instance()->ResetZombies();
    blackScreen->SetAlpha(0);
    blackScreen->gameObject().SetActive(false);
    MapManager::instance()->ShowMap(FocusOnMissionParameter{.missionToFocusOn = mission});
}

void PrestigeManager::ProcessPrestigeMissionStatus() {
    // The fight went on behind the vignette, and may have begun a wave or a restart.
    LevelManager::instance()->StopAllRoutines();
    LevelManager::instance()->StopSendNodeProgress();

    Mission& mission = *MissionManager::CurrentMission();
    RecordRun(mission);
    TrackTowerBail(mission);
    CountAsCashIn(mission);
    SendEveryoneOff();
    StartOver(mission);

    MissionManager::instance()->RecalculateUnlockedMissions();
    MiningManager::instance()->RecalculateUnlockedMissions();
    MissionManager::instance()->ResetCurrentMission();
    GameStateManager::Instance()->RequestSave(false);
}
