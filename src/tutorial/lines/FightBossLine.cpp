// FightBossTutorial: after a wipe at a boss or horde, explains the button to a player who leaves it unpressed.

#include "battle/hud/WaveDisplayMenu.h"
#include "missions/model/MissionManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"

namespace {

// The wave that the wipe restarts is the first of them.
constexpr int kWavesBeforeFightHint = 3;
constexpr int kPressesToLearnFightButton = 3;

}  // namespace

void FTUEManager::FightBossButtonShown() {
    if (StepOf(FtueType::FightBossTutorial) == FTUE_Step::endFightBossTutorial) return;
    MoveTo(FtueType::FightBossTutorial, FTUE_Step::fightBossButtonShown);
    wavesSinceFightButton = 0;
}

void FTUEManager::WaveStarted() {
    if (StepOf(FtueType::FightBossTutorial) != FTUE_Step::fightBossButtonShown) return;
    const Mission* mission = MissionManager::CurrentMission();
    if (mission && mission->hasALoopingWave() && ++wavesSinceFightButton >= kWavesBeforeFightHint)
        MoveTo(FtueType::FightBossTutorial, FTUE_Step::pressFightBossButton, "fight_boss_hint_shown");
}

void FTUEManager::FightBossButtonPressed() {
    using enum FTUE_Step;
    const FTUE_Step step = StepOf(FtueType::FightBossTutorial);
    if (step == endFightBossTutorial) return;
    if (step == pressFightBossButton) return MoveTo(FtueType::FightBossTutorial, fightBossInfoShown);

    AnalyticsManager::instance()->SendTutorialStep(FtueType::FightBossTutorial,
                                                   fmt::format("fight_boss_pressed_{}", nbTimesUsedFightBossButton));
    const bool learnt = nbTimesUsedFightBossButton >= kPressesToLearnFightButton;
    MoveTo(FtueType::FightBossTutorial, learnt ? endFightBossTutorial : fightBossTutorialInactive);
}

void FTUEManager::GameplayZoneTapped() {
    if (StepOf(FtueType::FightBossTutorial) == FTUE_Step::fightBossInfoShown)
        MoveTo(FtueType::FightBossTutorial, FTUE_Step::fightBossTutorialInactive);
}

FtueCue FTUEManager::FightBossCue() const {
    const FTUE_Step step = StepOf(FtueType::FightBossTutorial);
    if (step != FTUE_Step::pressFightBossButton && step != FTUE_Step::fightBossInfoShown) return {};
    const WaveDisplayMenu& waves = *WaveDisplayMenu::instance();
    GameObject& button = waves.fightBossButton->activeSelf() ? *waves.fightBossButton : *waves.fightHordeButton;
    if (!button.activeInHierarchy()) return {};
    return FtueCue::Suggest(button, step == FTUE_Step::fightBossInfoShown ? "String_ftue_fight_boss" : "")
        .At(StorytellerAnchor::Cards);
}
