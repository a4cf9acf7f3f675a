#include "battle/combat/heroes/Hero.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/driver/LevelManager.h"
#include "battle/hud/WaveDisplayMenu.h"
#include "battle/modes/RuleSet.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "core/events/NotificationCenter.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "heroes/party/Party.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/PrestigeMenu.h"
#include "tutorial/FTUEManager.h"

namespace {

constexpr Vec3 kOverrun{-100, 0, 0};
constexpr float kOverrunSeconds = 1.5f;
constexpr float kBlackoutFadeSeconds = 0.5f;

// Shows the black screen for as long as it lives, so that a restart that is cut short does not leave it up.
class Blackout {
public:
    Blackout() : screen(PrestigeMenu::instance()->blackScreen) {
        Tween::KillAllOf(screen);
        screen->SetColor({0, 0, 0, 0});
        screen->gameObject().SetActive(true);
    }
    Blackout(const Blackout&) = delete;
    ~Blackout() {
        fade.Kill();
        if (screen) screen->gameObject().SetActive(false);
    }

    Tween FadeTo(float alpha) { return fade = Tween::Fade(screen, alpha, kBlackoutFadeSeconds); }

private:
    Ref<Image> screen;
    Tween fade;
};

// The first mission's second hero is in the party before she is on the field.
bool PartyIsWiped() {
    return std::ranges::all_of(Party(), [](Hero* hero) { return hero->IsDead() || !hero->gameObject().activeSelf(); });
}

}  // namespace

void LevelManager::HeroDieListener(const Notification&) {
    if (!PartyIsWiped()) return;
    StopAllRoutines();
    NotificationCenter::PostNotification("AllHeroesDead", "");
    ActionPhaseCallbacks::OnPartyKilled.NotifyAction(Party());
    if (!MissionManager::CurrentMission() || (currentGameRules && !currentGameRules->RestartAfterDeath())) return;

    // The first wave of a stage has no wave before it to fall back to.
    const bool fallsBack = GetWaveType() != WaveType::Standard && GetCurrentWaveForLevel() > 1;
    restart = StartRoutine(fallsBack ? RestartFromLastWave(IsBossWave(GetCurrentWave())) : Restart());
}

Routine LevelManager::RestartFromLastWave(bool isBossWave) {
    ShowFightButton(isBossWave);
    FTUEManager::instance()->FightBossButtonShown();
    SetCurrentWaveForLevel(GetCurrentWaveForLevel() - 1);
    SetCurrentWave(GetCurrentWave() - 1);
    MissionManager::CurrentMission()->save->hasALoopingWave = true;
    co_await Restart();
}

Routine LevelManager::Restart() {
    OverrunParty();
    co_await Seconds(kOverrunSeconds);
    {
        Blackout blackout;
        co_await blackout.FadeTo(1);
        ResetZombies();
        NotificationCenter::PostNotification("WaveRestarted", "");
        RestoreParty();
        co_await blackout.FadeTo(0);
    }
    StartRoutine(BeginNextWave());
    co_await NextFrame();
}

void LevelManager::OverrunParty() {
    for (Zombie* zombie : List(activeZombies)) {
        if (zombie->IsDead()) continue;
        zombie->target = nullptr;
        zombie->walk->runDestination = zombie->transform().position() + kOverrun;
        zombie->walk->shouldRun = true;
        zombie->ChangeState(*zombie->walk);
    }
}

void LevelManager::RestoreParty() {
    for (Hero* hero : Party()) {
        hero->data->ResetHealthAndAbilitiesStatus();
        hero->InitializeFromHeroData();
        hero->ChangeState(hero->startState);
        hero->currentTarget = AcquireTarget(hero);
    }
    HeroesManager::instance()->SaveHeroData();
}

void LevelManager::BeginFightBoss() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission || !mission->hasALoopingWave() || PartyIsWiped() || isRestarting()) return;
    const Ref<FTUEManager> ftue = FTUEManager::instance();
    // The tutorial's press only has the button explained.
    const bool startsFight =
        ftue->ftueProgess().ValueOr(FtueType::FightBossTutorial) != FTUE_Step::pressFightBossButton;
    if (startsFight) ++ftue->nbTimesUsedFightBossButton;
    ftue->FightBossButtonPressed();
    if (!startsFight) return;

    mission->save->hasALoopingWave = false;
    HideFightButtons();
    StopAllRoutines();
    ResetZombies();
    EndCurrentWave();
}

void LevelManager::ShowFightButton(bool isBossWave) {
    WaveDisplayMenu::instance()->fightBossButton->SetActive(isBossWave);
    WaveDisplayMenu::instance()->fightHordeButton->SetActive(!isBossWave);
}

void LevelManager::HideFightButtons() {
    WaveDisplayMenu::instance()->fightBossButton->SetActive(false);
    WaveDisplayMenu::instance()->fightHordeButton->SetActive(false);
}
