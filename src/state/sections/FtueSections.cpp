#include "devtools/CheatsMenu.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TasksManager.h"

namespace {

struct FtueLineSpan {
    std::string_view line;
    FTUE_Step first, last;
};

constexpr FtueLineSpan kFtueLines[] = {
    {FtueType::ShowMap, FTUE_Step::showMap, FTUE_Step::endShowMapTutorial},
    {FtueType::FtueMission, FTUE_Step::heroLevelUp, FTUE_Step::endFTUE},
    {FtueType::HeroSummonTutorial, FTUE_Step::openMissionScreen, FTUE_Step::endSummonTutorial},
    {FtueType::EventsTutorial, FTUE_Step::activateEvents, FTUE_Step::endEventsTutorial},
    {FtueType::RulesTutorial, FTUE_Step::brainstormNewRule, FTUE_Step::endRulesTutorial},
    {FtueType::FightBossTutorial, FTUE_Step::fightBossTutorialInactive, FTUE_Step::endFightBossTutorial},
    {FtueType::BigSummonTutorial, FTUE_Step::bigSummonHeroTutorialInactive, FTUE_Step::endBigSummonTutorial},
    {FtueType::CruxTutorial, FTUE_Step::cruxSelectLeague, FTUE_Step::endCruxTutorial},
    {FtueType::AbilityTutorial, FTUE_Step::abilityTutorialInactive, FTUE_Step::abilityTutorialFinished},
};

void ReadFtueLines(const Value& saved, FtueProgress& progress) {
    for (const auto& [key, entry] : saved.entries()) {
        const auto line = MsgPackExtensions::LoadRequired<std::string>(entry, "FtueId");
        if (line.empty()) throw GameError("FtueType is null");
        progress[line] = static_cast<FTUE_Step>(MsgPackExtensions::LoadRequired<int>(entry, "FtueProgress"));
    }
}

// A step that depends on what was on the screen is taken back to one that does not.
void ResumeFtueLines(FtueProgress& progress) {
    using enum FTUE_Step;
    for (const FtueLineSpan& span : kFtueLines) {
        if (!progress.Contains(span.line)) progress[span.line] = span.first;
    }
    if (progress[FtueType::ShowMap] != endShowMapTutorial) progress[FtueType::ShowMap] = showMap;
    if (progress[FtueType::FtueMission] != heroLevelUp) progress[FtueType::ShowMap] = endShowMapTutorial;
    if (FTUE_Step& step = progress[FtueType::HeroSummonTutorial]; step < openMissionScreen) step = endSummonTutorial;
    if (FTUE_Step& step = progress[FtueType::FightBossTutorial];
        step == pressFightBossButton || step == fightBossInfoShown)
        step = fightBossTutorialInactive;
    if (FTUE_Step& step = progress[FtueType::AbilityTutorial]; step != abilityTutorialFinished)
        step = abilityTutorialInactive;
}

// Whoever played before a line existed is not taken through it.
void MigrateFtueLines(const GameStateManager& state, FtueProgress& progress) {
    if (state.NeedsMigrationTo("0.3.8")) {
        progress[FtueType::HeroSummonTutorial] = FTUE_Step::endSummonTutorial;
        progress[FtueType::EventsTutorial] = FTUE_Step::endEventsTutorial;
        progress[FtueType::RulesTutorial] = FTUE_Step::endRulesTutorial;
        progress[FtueType::FightBossTutorial] = FTUE_Step::endFightBossTutorial;
    }
    if (state.NeedsMigrationTo("0.4.1")) {
        progress[FtueType::ShowMap] = FTUE_Step::endShowMapTutorial;
        progress[FtueType::BigSummonTutorial] = FTUE_Step::endBigSummonTutorial;
    }
}

}  // namespace

namespace SaveSections {

void SaveFtue(GameStateManager& state) {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    Value lines = Value::Map({});
    for (const auto& [line, step] : profile.ftueProgess)
        lines.Set(line, Value::Map({{"FtueId", line}, {"FtueProgress", static_cast<int>(step)}}));
    state.SaveObject(std::move(lines), "ftueData");
    // Past a task that is switched off: the next process reads this before it knows of the switch.
    state.SaveObject(TasksManager::instance()->ftueTaskIndex(), "ftueTaskIndex");
    if (const FtueTask* task = TasksManager::instance()->CurrentTask())
        state.SaveObject(task->Count(), "ftueTaskProgress");
    state.SaveObject(FTUEManager::instance()->nbTimesUsedFightBossButton, "nbTimesUsedFightBossButton");
    state.SaveObject(profile.rateUsCounter, "rateUsCounter");
}

void LoadFtue(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    FtueProgress& progress = profile.ftueProgess;
    progress.clear();
    ReadFtueLines(state.LoadObject("ftueData"), progress);
    ResumeFtueLines(progress);
    MigrateFtueLines(state, progress);
    if (!CheatsMenu::tutorialsActive) {
        for (const FtueLineSpan& span : kFtueLines) progress[span.line] = span.last;
    }

    profile.ftueTaskIndex = state.LoadObject("ftueTaskIndex", 0);
    if (FtueTask* task = TasksManager::instance()->CurrentTask())
        task->progres = Math::Clamp(state.LoadObject("ftueTaskProgress", 0), 0, task->Target());
    profile.nbTimesUsedFightBossButton = state.LoadObject("nbTimesUsedFightBossButton", 0);
    FTUEManager::instance()->nbTimesUsedFightBossButton = profile.nbTimesUsedFightBossButton;
    profile.rateUsCounter = state.LoadObject("rateUsCounter", 0);
}

}  // namespace SaveSections
