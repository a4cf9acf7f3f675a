#include "missions/map/MapManager.h"

#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/driver/ZombiePool.h"
#include "battle/hud/UpgradeHeroButton.h"
#include "battle/modes/RuleSet.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/scenery/DestructiblesManager.h"
#include "battle/taps/TappingManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "devtools/SimulationManager.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/page/HeroMenu.h"
#include "liveops/offers/interstitials/InterstitialManager.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/OfflineProgressionMenu.h"
#include "missions/idle/OfflineProgressionWindow.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/map/FogOfWar.h"
#include "missions/map/Locations.h"
#include "missions/map/MapMenu.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/BlockedMissionMenu.h"
#include "missions/screens/MissionFinishedMenu.h"
#include "missions/screens/MissionMenu.h"
#include "missions/screens/PrestigeMenu.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/news/NewsManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/summons/SummonManager.h"
#include "shop/deals/SpecialDealsManager.h"
#include "shop/purchases/IAPManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/ads/AdsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/OnelinerManager.h"
#include "tutorial/TutorialCanvas.h"
#include "tutorial/goals/GoalUiManager.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"
#include "ui/sound/SoundManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(MapManager)
REGISTER_ACTIONS(MapManager, OnNewsButton, FocusOnCruxMission)

namespace {

void StopBattleDriver() {
    const Ref<LevelManager> battle = LevelManager::instance();
    battle->ResetZombies();
    ZombiePool::instance()->Clear();
    battle->currentGameRules = nullptr;
    battle->StopAllRoutines();
    if (const Ref<SimulationManager> simulator = SimulationManager::instance) {
        simulator->StopAllRoutines();
        simulator->currentSimulation = nullptr;
    }
}

void ClearBattlefield() {
    HeroesManager::instance()->DeleteHeroes();
    BackgroundChooser::instance()->HideGameplay();
    GameTimeManager::RecalculateSpeedMultiplier();
    DestructiblesManager::instance()->Cleanup();
}

void CloseRunningMission() {
    NotificationCenter::PostNotification("StopTasksDisplay");
    FTUEManager::instance()->ResetFtueGraphics();
    MissionManager::instance()->StopGame();
    MissionManager::instance()->SaveMissionClosedTime();
    HeroesManager::instance()->SaveHeroData();
    OnelinerManager::instance()->DisableAll();
    TappingManager::instance()->HideTapIndicator();
    GameStateManager::Instance()->RequestSave(false);
}

void ReopenScreenOf(GameMode mode, bool canShowRaidGraph) {
    if (mode == GameMode::ToB || mode == GameMode::ToD) {
        TowersManager::instance()->GetTowerMenuGeneric(mode)->ShowContent();
    } else if (mode == GameMode::Raid && canShowRaidGraph) {
        GuildsRaidsManager::instance()->OpenRaidGraphDirectly();
    } else if (mode == GameMode::Crux) {
        GlobalCallbacks::OnShowCruxMenu.NotifyAction();
    }
}

void ShowWaitingGifts() {
    if (std::exchange(IAPManager::instance()->preregistrationRewardReceived, false)) {
        PopupReferences::instance()->ShowPreregistrationRewardPopup();
    } else {
        RewardsManager::instance()->CheckGiftPopups();
    }
}

Routine RefreshDailyMarket() {
    while (true) {
        MarketShopMenu::instance()->UpdateShop();
        co_await Seconds(MarketShopMenu::instance()->GetClientMarketRemainingTime());
    }
}

Routine ShowInterstitialWhenReady() {
    while (!InterstitialManager::exists()) co_await NextFrame();
    InterstitialManager::instance()->ShowInterstitial();
}

Routine ShowQueuedPopupWhenReady() {
    while (!QueuePopupManager::exists()) co_await NextFrame();
    QueuePopupManager::instance()->ShowPopup();
}

// Returns whether it differs from what was seen last.
bool NoteStatus(bool& lastSeen, bool status) {
    return std::exchange(lastSeen, status) != status;
}

}  // namespace

void MapManager::OnStart() {
    GlobalCallbacks::OnServerTimeRetrieved.Register(this, &MapManager::RequestRefresh);
    GlobalCallbacks::OnSummonManagerRefrshed.Register({this, [this] { StartRoutine(RefreshSummonButton()); }});
    QuillstoneSDK::Ads().offerwallClosed.Add(this, &MapManager::RequestRefresh);
    LookAtFrontier();
    if (const Mission* first = MissionManager::FindMission(MissionId::FTUE);
        first && first->started() && !first->finished()) {
        HideMap();
        FTUEManager::instance()->StartFtueMission();
        return;
    }
    ShowMap();
    gameObject().AddComponent<SpecialDealsManager>();
    AdsManager::instance()->StartCheckingForOfferwallResults();
    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    analytics->UpdateGPUInfo();
    analytics->UpdateMemoryInfo();
    analytics->CheckForIDFAPopup();
}

void MapManager::OnUpdate() {
    if (CruxManager::exists())
        requestCityPlatesUpdate |= NoteStatus(lastCruxStatus, CruxManager::instance()->HasValidTournamentData());
    if (TowersManager::exists()) {
        for (TowerInfo& tower : TowersManager::instance()->towerManagersList) {
            const bool isActive = tower.towerManagerGeneric->State() == TowerState::Active;
            requestCityPlatesUpdate |= NoteStatus(tower.wasUpdateOnMap, isActive);
        }
    }
    if (WheelController::exists())
        requestCityPlatesUpdate |= NoteStatus(lastWheelStatus, WheelController::instance()->IsWheelMenuValid());

    // A request outlasts a frame that has had its refresh.
    if (!requestCityPlatesUpdate || lastRefreshFrame == Time::frame()) return;
    requestCityPlatesUpdate = false;
    MissionManager::instance()->RecalculateUnlockedMissions();
    RefreshCityPlates();
}

void MapManager::ShowMap(std::optional<FocusOnMissionParameter> focus) {
    if (LevelManager::instance()->IsMissionOngoing()) {
        CloseBattleScreens();
        CloseRunningMission();
    }
    SetMapActive(true);
    StartRoutine(ShowMapRoutine(std::move(focus)));
}

void MapManager::HideMap() {
    RefreshCityPlates();
    SetMapActive(false);
    GameTimeManager::RecalculateSpeedMultiplier();
    dailyMarketRefresher.Stop();
}

void MapManager::SetMapActive(bool active) {
    content->SetActive(active);
    bars->SetActive(active);
    otherCanvas->SetActive(!active);
    otherCanvas->GetComponent<CanvasGroup>()->SetInteractable(true);
}

void MapManager::CloseBattleScreens() {
    otherCanvas->GetComponent<CanvasGroup>()->SetInteractable(false);
    for (const Ref<UpgradeHeroButton>& button : otherCanvas->GetComponentsInChildren<UpgradeHeroButton>())
        button->PointerUp();
    BlockedMissionMenu::instance()->content->SetActive(false);
    MissionMenu::instance()->HideContent();
    PrestigeMenu::instance()->HideContent();
    HeroMenu::gameplayInstance()->HideContent();
    // The map's copy shows whoever does not fight. Left open, it would save a tournament run's talents as the story's.
    HeroMenu::mapInstance()->HideContent();
    MissionFinishedMenu::instance()->HideContent();
    TooltipManager::gameplayInstance()->HideContent();
    PopupReferences::instance()->CloseQuestions();
    const Ref<OfflineProgressionMenu> offlineGold = OfflineProgressionMenu::instance();
    if (offlineGold->IsMenuActive()) offlineGold->CloseButtonPressed();
    // Their next steps take the battle's copy of a hero's page for granted.
    using enum TutorialCondition;
    for (const auto hint : {UpgrHero_HideHintCondition, UpWeapon_HideHintCondition, ColBread_HideHintCondition})
        TutorialStateMachine::Instance().TriggerCondition(hint);
}

Routine MapManager::ShowMapRoutine(std::optional<FocusOnMissionParameter> focus) {
    while (!PopupReferences::exists()) co_await NextFrame();
    StopBattleDriver();
    SoundManager::instance()->PlayMusic(SoundManager::instance()->GetMapMusic());
    GoalUiManager::instance()->CheckForGoalCompletion();
    RefreshBars();
    RefreshCityPlates();
    if (!dailyMarketRefresher.running()) dailyMarketRefresher = StartRoutine(RefreshDailyMarket());

    if (IsIntroDue()) {
        PlayIntro();
    } else {
        ShowWaitingGifts();
        fow->ShowClouds();
    }

    ClearBattlefield();
    const Mission* left = MissionManager::CurrentMission();
    const bool opensTournament =
        left && left->gameMode() == GameMode::Crux && CruxManager::instance()->HasValidTournamentData();
    const bool leavesAugusta = left && left->missionId() == MissionId::Augusta && left->started() && !left->finished();
    if (opensTournament) GlobalCallbacks::OnShowCruxMenu.NotifyAction();
    MissionManager::instance()->ResetCurrentMission();

    while (!TutorialCanvas::exists()) co_await NextFrame();
    if (leavesAugusta) {
        // Whoever leaves for the shop or the summons opens them now, and can be shown the squad at work another time.
        co_await NextFrame();
        if (MapIsClear())
            TutorialStateMachine::Instance().TriggerCondition(TutorialCondition::FGOffTut_ShowMapCondition);
    }
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::HardMode_OldUserStart_Condition, false);
    if (focus && focus->missionToFocusOn)
        locationScript->FocusMission(*focus->missionToFocusOn, focus->zoomIn, focus->playEffects);
    if (opensTournament) co_return;
    StartRoutine(ShowInterstitialWhenReady());
    StartRoutine(ShowQueuedPopupWhenReady());
}

bool MapManager::LeaveBattle() {
    if (!LevelManager::instance()->IsMissionOngoing()) return true;
    const Ref<RuleSet> rules = LevelManager::instance()->currentGameRules;
    if (PrestigeManager::IsCashingIn() || (rules && !rules->HandleMapButton())) return false;
    ShowMap(FocusOnMissionParameter{.missionToFocusOn = MissionManager::instance()->currentMission});
    return true;
}

void MapManager::MapButtonClicked(bool canShowRaidGraph) {
    const std::shared_ptr<Mission> mission = MissionManager::instance()->currentMission;
    if (LeaveBattle() && mission) ReopenScreenOf(mission->gameMode(), canShowRaidGraph);
}

void MapManager::SomethingHappensWithRaid() {
    MissionManager::instance()->ResetCurrentMission();
    ShowMap();
}

void MapManager::EnableControls() {
    if (blockEnableControls) return;
    if (MapMenu::exists()) MapMenu::instance()->Refresh();
    mapControls = true;
    StartRoutine(CheckTutorialDelayed());
}

void MapManager::DisableControls(bool _blockEnableControls) {
    mapControls = false;
    blockEnableControls |= _blockEnableControls;
}

Routine MapManager::CheckTutorialDelayed() {
    co_await NextFrame();
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::FGOffTut_SummonClosedCondition, false);
}

void MapManager::ActivateButtons(const std::optional<List<std::string>>& names) {
    for (const Ref<Button>& button : ftueBlockerButtons) {
        if (button) button->SetInteractable(!names || names->Contains(button->gameObject().name()));
    }
}

void MapManager::RefreshBars() {
    if (MapMenu::exists()) MapMenu::instance()->Refresh();
    const bool isPastFirstMission = MissionManager::instance()->IsMissionFinished(MissionId::FTUE);
    newsButton->gameObject().SetActive(isPastFirstMission && NewsManager::exists());
    StartRoutine(RefreshSummonButton());
}

void MapManager::RefreshShopButton() {
    const auto isNew = [](const auto& market) { return !market.second.hasBeenDiscovered; };
    const bool hasNews = MissionManager::instance()->IsMissionFinished(MissionId::Burlington) &&
                         std::ranges::any_of(GameLoadingManager::instance()->savedMarketsInformation, isNew);
    shopButton->GetComponentInChildren<SomethingToClaimBehavior>(true)->ShowSomethingToClaimExlamaitionFormat(hasNews);
}

Routine MapManager::RefreshSummonButton() {
    const auto hasSummons = [] { return SummonManager::exists() && SummonManager::instance()->HasSummons(); };
    summonButton->SetActive(hasSummons());
    co_await Until(hasSummons);
    summonButton->SetActive(true);
    const int free = SummonManager::instance()->HasFreeSummon();
    const Ref<GameObject> badge = summonButton->Find("Free");
    badge->SetActive(free >= 1);
    badge->GetComponentInChildren<Label>(true)->SetText(free >= 1 ? std::to_string(free) : "");
}

Routine MapManager::ShowCloudLoginReminder() {
    constexpr int kDueIndex = 2;
    constexpr int kPriority = 10;
    co_await Until(QueuePopupManager::exists);
    if (!GameVars::showCloudLoginReminderPopup.Value() ||
        GameLoadingManager::instance()->cloudLoginReminderIndex != kDueIndex ||
        CloudManagerRunner::instance()->GetActiveCloudProviderType() != LoginType::None)
        co_return;
    QueuePopupManager::instance()->AddPopup([] { PopupReferences::instance()->ShowCloudLoginReminderPopup(); },
                                            kPriority);
}

void MapManager::OnNewsButton() {
    NewsManager::instance()->ShowNewsWindow();
}
