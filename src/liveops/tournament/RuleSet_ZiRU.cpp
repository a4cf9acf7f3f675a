/*
 * Takes a tournament run from set-up to its result by moving cruxState through Preparing, Gameplay
 * and Victory. StartMission resets the run and launches PrepareScene, which waits for the top menu
 * and the tournament data before it enables the start button. StartGame saves the line-up and
 * passes the start block a callback, and that callback starts the clock. The timer, the heroes'
 * death, the map button, lost server time and an expired tournament all lead to EndGame, which
 * closes the run once and hands the score and the outcome to the end routines.
 */
#include "liveops/tournament/RuleSet_ZiRU.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/hud/GoldMenu.h"
#include "battle/hud/TopMenu.h"
#include "battle/modes/GameModeManager.h"
#include "battle/taps/TappingManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/party/Party.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/screens/battle/CRUXBlock.h"
#include "liveops/tournament/screens/battle/CRUXMissionFinishedMenu.h"
#include "liveops/tournament/screens/battle/CruXGameplayUI.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(RuleSet_ZiRU)

namespace {

constexpr float kCheerSeconds = 2;

// The manager and its block must both exist by the time this is called.
GameObject& StartBlock() {
    return *GameModeManager::instance()->cruxBlock;
}

void ShowWeekHasEnded() {
    const auto popup = PopupReferences::instance()->ShowBlockingPopupWithButton(
        Locale::GetString("String_cx_ended_title"), Locale::GetString("String_cx_ended_msg"),
        Locale::GetString("String_ok"), {});
    // The claim waits for the button press, so the popup stays up until the player has taken note
    // of it.
    popup->ButtonRef->SetActionCallback([popup] {
        CRUXMissionFinishedMenu::instance()->Claim();
        popup->DisableObject();
    });
}

}  // namespace

void RuleSet_ZiRU::OnEnable() {
    GlobalCallbacks::OnTournamentExpired.Register(this, &RuleSet_ZiRU::OnTournamentExpiredCB);
    GlobalCallbacks::OnOffineIconActivated.Register(this, &RuleSet_ZiRU::OnServerTimeInvalidCB);
}

void RuleSet_ZiRU::OnDisable() {
    GlobalCallbacks::OnTournamentExpired.Unregister(this, &RuleSet_ZiRU::OnTournamentExpiredCB);
    GlobalCallbacks::OnOffineIconActivated.Unregister(this, &RuleSet_ZiRU::OnServerTimeInvalidCB);
    // With the state reset, GetTimeLeft returns an empty span, and neither kills nor forced waves
    // count.
    cruxState = CruxPlayState::NotInitialized;
}

Mission* RuleSet_ZiRU::MissionToFocus() {
    return CruxManager::instance()->GetCurrentCruxMission();
}

// Clears what the last run left in the fields. The observer added here is the one EndMission
// removes, so the two calls must stay paired.
void RuleSet_ZiRU::StartMission() {
    cruxState = CruxPlayState::Preparing;
    hasBegun = false;
    NotificationCenter::AddObserver({this, &RuleSet_ZiRU::AllHeroesDead}, "AllHeroesDead");
    plateauEnabled = false;
    plateauWave = kNoPlateau;
    difficultyTier = 1;
    run = {};
    // When no league matches the joined tier, the offsets keep their former values, which are 2
    // and 7 on a fresh object.
    if (const Crux::CruxInfo* league = CruxManager::FindLeague(CruxManager::instance()->GetJoinedTier())) {
        offsetStages = league->offsetStage;
        offsetPower = league->offsetGen;
    }
    LevelManager::instance()->StartRoutine(PrepareScene());
}

void RuleSet_ZiRU::EndMission() {
    NotificationCenter::RemoveObserver({this, &RuleSet_ZiRU::AllHeroesDead}, "AllHeroesDead");
}

Routine RuleSet_ZiRU::PrepareScene() {
    // The party is placed, and the top bar set up, after the start of the mission.
    co_await NextFrame();
    const Ref<CruxManager> crux = CruxManager::instance();
    // There is no time limit. SetUpTopMenu supplies the menu used below, and TakeUpgrades
    // dereferences the rule, so going on without either would follow a null pointer.
    co_await Until([this, crux] { return menu && crux->IsJoined() && crux->GetTournamentRule(); });
    // Must precede the loop, which reads the heroStartLevel that this sets.
    TakeUpgrades();
    for (Hero* hero : Party()) {
        hero->data->SetHeroLevel(heroStartLevel);
        hero->data->LoadVisualSkillTree();
        NotificationCenter::PostNotification("HeroLevelIncrease", hero);
    }
    StartBlock().SetActive(true);
    // Enabled only after the heroes have their level, because StartGame takes the snapshot of
    // their skill trees.
    menu->startGameButton->SetInteractable(true);
    NotificationCenter::PostNotification("InvalidateCache");
}

// Copies the rule and the upgrade values into fields, which scoring and the clock then read
// instead of asking the manager again.
void RuleSet_ZiRU::TakeUpgrades() {
    using enum Crux::UpgradeType;
    const CruxManager& crux = *CruxManager::instance();
    currentTournamentRules = *crux.GetTournamentRule();
    timeInSeconds = crux.GetStatValue(eGameDuration);
    // Fractions are dropped, so 12.9 starts the heroes at level 12.
    heroStartLevel = Math::TruncateToInt(crux.GetStatValue(eHeroStartLevel));
    weaponScoreMultiplier = crux.GetStatValue(eWeaponScore);
    killTypeScoreMultiplier = crux.GetStatValue(eKillTypeScore);
    const int favoured = HeroesManager::instance()->GetHeroesCountForTag(currentTournamentRules.hero_tag);
    // The stat counts once for each hero that HeroesManager reports for the tag: 0.5 with three
    // heroes gives 1.5, and with none the hero score stays at zero.
    totalHeroScoreMultiplier = crux.GetStatValue(eHeroScore) * static_cast<float>(favoured);
}

void RuleSet_ZiRU::SetUpTopMenu(TopMenu* bar) {
    topMenu = bar;
    // PrepareScene is held up until this is set.
    menu = topMenu->GetComponentInChildren<CruXGameplayUI>(true);
    topMenu->goldMenu->gameObject().SetActive(false);
    menu->Show(CruxManager::instance()->GetJoinedTier(), {this, &RuleSet_ZiRU::StartGame});
    topMenu->cruxInGameBestScore->SetActive(true);
}

void RuleSet_ZiRU::ResetTopMenu() {
    // Without a bar there was no set-up to undo.
    if (!topMenu) return;
    topMenu->goldMenu->gameObject().SetActive(true);
    topMenu->cruxInGameBestScore->SetActive(false);
    menu->Hide();
}

// Saves the party and asks the start block to begin. The clock does not run yet: it starts in
// StartGameCallback, once the block calls back.
void RuleSet_ZiRU::StartGame() {
    for (int slot = 0; slot < Party().count(); ++slot) {
        HeroData& hero = *Party()[slot]->data;
        hero.SaveSkillTreeSnapshot();
        // The party index is cast straight to the slot enum, so the order of the party and that of
        // the enum's values have to agree.
        CruxManager::instance()->SaveHeroSlot(hero.id(), static_cast<CruxManager::HeroSlotEnum>(slot));
    }
    // Requested after the loop so that the snapshots and slots are in place first.
    GameStateManager::Instance()->RequestSave();
    menu->startGameButton->gameObject().SetActive(false);
    StartBlock().GetComponent<CRUXBlock>()->StartGame({this, [this] { StartRoutine(StartGameCallback()); }});
    AnalyticsManager::instance()->SendCRUXStartRoundEvent();
    FTUEManager::instance()->CruxFTUEFightStarted();
}

Routine RuleSet_ZiRU::StartGameCallback() {
    // The run may have ended between the button press and this callback. It must then not come
    // back to life.
    if (cruxState != CruxPlayState::Preparing) co_return;
    cruxState = CruxPlayState::Gameplay;
    // From here on EndGame no longer gives the run back.
    hasBegun = true;
    CruxManager::instance()->NoteStartOfRun();
    startTime = TimerUtility::CurrentTime();
    // Needs startTime, so it comes after it.
    nextWaveTime = startTime + WaveInterval();
    LevelManager& battle = *LevelManager::instance();
    co_await battle.StartRoutine(battle.BeginNextWave());
}

// Returns game seconds, cut to whole ones. With 180 seconds and a base speed of 1.5 the run lasts
// 120 real seconds; after 60 of them, 60 are left, which are returned as 90.
TimeSpan RuleSet_ZiRU::GetTimeLeft() {
    if (cruxState == CruxPlayState::Preparing) return TimeSpan::FromSeconds(std::trunc(timeInSeconds));
    if (cruxState != CruxPlayState::Gameplay) return {};
    // The speed upgrade is no part of this: it makes more happen in the same real time.
    const float speed = GameTimeManager::baseSpeedMultiplier();
    const TimeSpan left = startTime.AddSeconds(timeInSeconds / speed) - TimerUtility::CurrentTime();
    return TimeSpan::FromSeconds(std::trunc(left.totalSeconds() * speed));
}

void RuleSet_ZiRU::Update() {
    // The test is strict and the time is cut towards zero, so -0.5 still counts as 0 and the run
    // ends once a full game second is overdrawn. The empty span of the other states does not
    // trigger it either.
    if (GetTimeLeft() < TimeSpan::Zero()) EndGame(true, false);
}

bool RuleSet_ZiRU::HandleMapButton() {
    // The back key asks too, while the heroes still cheer.
    if (cruxState == CruxPlayState::Victory) return false;
    // The run goes on behind the question. If it ends before the player confirms, the check in
    // EndGame turns the late call away.
    PopupReferences::instance()->AskBefore(Locale::GetString("String_are_you_sure"),
                                           Locale::GetString("String_cx_leave_warning"),
                                           {this, [this] { EndGame(false, false); }});
    return false;
}

void RuleSet_ZiRU::OnTournamentExpiredCB(GvOnline::Tournament*) {
    EndGame(false, true);
}

void RuleSet_ZiRU::OnServerTimeInvalidCB() {
    if (!LevelManager::instance()->IsCRUXMissionOngoing() || connectionPopup) return;
    // Kept in a field for two reasons: a repeated event opens no second popup, and
    // MissionEndAnimations can wait for this one to go.
    connectionPopup = PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_connection_error"),
                                                                 Locale::GetString("String_offline_state"));
    EndGame(false, false);
}

void RuleSet_ZiRU::EndGame(bool byTimer, bool tournamentExpired) {
    Mission* mission = MissionManager::CurrentMission();
    // The global events can arrive outside a tournament battle, hence the checks on the mission
    // and its mode.
    if (cruxState == CruxPlayState::Victory || !mission || mission->gameMode() != GameMode::Crux) return;
    // Set before anything else, so that whatever the steps below set off cannot end the run a
    // second time.
    cruxState = CruxPlayState::Victory;
    if (!hasBegun) CruxManager::instance()->GiveBackUnstartedRun();
    // Stops listening for the heroes' death before the mission's hero list is emptied.
    EndMission();
    mission->heroesInMission().clear();
    TappingManager::instance()->HideTapIndicator();
    MissionManager::instance()->StartRoutine(EndGameRoutine(byTimer, tournamentExpired));
}

Routine RuleSet_ZiRU::EndGameRoutine(bool byTimer, bool tournamentExpired) {
    MapManager::instance()->CloseBattleScreens();
    menu->startGameButton->gameObject().SetActive(false);
    CruxManager& crux = *CruxManager::instance();
    crux.SetSessionScore(CalculateTotalScore());
    // Started after the final score is set. The post runs alongside the animations, and the result
    // screen gets its handle.
    const RoutineHandle postScore = crux.StartRoutine(crux.PostScore());

    MissionManager::instance()->StopGame();
    MissionManager::CurrentMission()->FinishMission();
    if (byTimer) {
        for (Hero* hero : Party()) hero->InitializeHealth();
    } else {
        NotificationCenter::PostNotification("InvalidateCache");
    }
    co_await MissionEndAnimations(postScore, tournamentExpired, byTimer);
    ResetTopMenu();
}

Routine RuleSet_ZiRU::MissionEndAnimations(RoutineHandle postScore, bool expired, bool byTimer) {
    StartBlock().SetActive(false);
    // Not at once: the hero whose fall ended the run is still in the middle of it.
    co_await NextFrame();
    for (Hero* hero : Party()) hero->Celebrate();
    co_await Seconds(kCheerSeconds);

    // Comes before the hasBegun test, so an expired week is announced even if the run was never
    // started.
    if (expired || !CruxManager::instance()->HasValidTournamentData()) {
        ShowWeekHasEnded();
    } else if (!hasBegun) {
        // There is nothing to show, and the hub must not open over the news of the lost connection.
        co_await Until([this] { return !connectionPopup; });
        CRUXMissionFinishedMenu::instance()->Claim();
    } else {
        ShowResult(postScore, byTimer);
    }
    NotificationCenter::PostNotification("MissionFinished", "");
    // Written before the save is requested, so that the save can include it.
    MissionManager::CurrentMission()->save->finishedAt = TimerUtility::CurrentTime();
    GameStateManager::Instance()->RequestSave();
}

void RuleSet_ZiRU::ShowResult(RoutineHandle postScore, bool byTimer) {
    // The drops of this run go to the manager before the result screen opens.
    CruxManager::instance()->SetRunDrops(run.crux1count, run.crux2count);
    const Mission& mission = *MissionManager::CurrentMission();
    CRUXMissionFinishedMenu::instance()->ShowMissionFinished(run, mission.save->AbilityUseCount, mission.nbTapsMission,
                                                             byTimer, postScore);
}
