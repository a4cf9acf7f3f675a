// CruxTutorial: the first visit to the weekly tournament, from the choice of a league to the start of the fight.

#include "battle/driver/LevelManager.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/SkillsTabMenu.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/CRUXSelectLeagueMenu.h"
#include "liveops/tournament/screens/battle/CruXGameplayUI.h"
#include "liveops/tournament/screens/team/CRUXHeroSelectionScreen.h"
#include "liveops/tournament/screens/upgrades/CRUXUpgradeElement.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/MapIsClear.h"
#include "ui/widgets/ButtonWrapper.h"
#include "ui/widgets/buttons/TabButton.h"

namespace {

// A player with no open league is told so by the page itself.
FtueCue LeagueCue(const CRUXSelectLeagueMenu& page, FTUE_Step step) {
    const LeagueElement* highest = page.GetElementForHighestUnlockedLeague();
    if (!highest) return {};
    if (step == FTUE_Step::cruxSelectLeague)
        return FtueCue::Suggest(highest->gameObject(), "String_ftue_crux_league").At(StorytellerAnchor::Lower);
    return step == FTUE_Step::cruxSelectTeam ? FtueCue::Suggest(page.selectTeamRef->gameObject()) : FtueCue{};
}

}  // namespace

void FTUEManager::CruxFTUESelectLeague() {
    if (StepOf(FtueType::CruxTutorial) == FTUE_Step::cruxSelectLeague)
        MoveTo(FtueType::CruxTutorial, FTUE_Step::cruxSelectTeam, "crux_league_selected");
}

// Also from the first step, which a player who joined on another device never leaves.
void FTUEManager::CruxFTUEMissionStarted() {
    if (StepOf(FtueType::CruxTutorial) < FTUE_Step::cruxAssignSkillPoints)
        MoveTo(FtueType::CruxTutorial, FTUE_Step::cruxAssignSkillPoints, "crux_team_selected");
    cruxSkillsShown = false;
    CruxFTUEHide();
}

void FTUEManager::CruxFTUEFightStarted() {
    MoveTo(FtueType::CruxTutorial, FTUE_Step::endCruxTutorial, "crux_started");
}

void FTUEManager::CruxFTUEHide() {
    if (IsRunning() && StepOf(FtueType::CruxTutorial) != FTUE_Step::endCruxTutorial) ResetFtueGraphics();
}

void FTUEManager::AdvanceCrux() {
    if (StepOf(FtueType::CruxTutorial) != FTUE_Step::cruxAssignSkillPoints) return;
    cruxSkillsShown |= HeroMenu::gameplayInstance()->SkillsTab->gameObject().activeInHierarchy();
}

FtueCue FTUEManager::CruxCue() const {
    const FTUE_Step step = StepOf(FtueType::CruxTutorial);
    if (step == FTUE_Step::endCruxTutorial || AnyPopupIsOpen()) return {};
    const CRUXMenu& hub = *CRUXMenu::instance();
    if (hub.selectLeagueMenu->IsSettled()) return LeagueCue(*hub.selectLeagueMenu, step);
    if (hub.chooseHeroesMenu->IsSettled() && !cruxRulesExplained) {
        FtueCue cue = FtueCue::Insist(hub.chooseHeroesMenu->upgradeItems[1]->gameObject(), "String_ftue_crux_rules");
        cue.next = &FTUEManager::CruxRulesExplained;
        return cue;
    }
    return step == FTUE_Step::cruxAssignSkillPoints ? CruxSkillsCue() : FtueCue{};
}

FtueCue FTUEManager::CruxSkillsCue() const {
    const FtueTargets& targets = *FtueTargets::instance();
    if (!targets.cruxStart->activeInHierarchy()) return {};
    const HeroMenu& page = *HeroMenu::gameplayInstance();
    if (page.IsContentActive())
        return cruxSkillsShown ? FtueCue{} : FtueCue::Suggest(page.skillsTabButton->gameObject());
    if (cruxSkillsShown) return FtueCue::Suggest(*targets.cruxStart);
    return FtueCue::Suggest(*targets.heroPortrait, "String_ftue_crux_skills").At(StorytellerAnchor::Upper);
}
