#pragma once

#include <optional>

#include "core/singletons/LoomSingleton.h"
#include "tutorial/FtueCue.h"
#include "tutorial/FtueType.h"

class BigPopup_MissionDetails;
class Button;
class ButtonWrapper;
class Hero;
class Reward;
class SkillTreeNode;
class Zombie;
struct ChestSummonInfo;
namespace GlobalCallbacks {
struct EventRewardClaimed;
}

// Leads a new player through the scripted lines, each of which has its file in tutorial/lines. The game's hooks move a
// line from step to step. What the player is shown is not scripted but worked out in every frame, as a cue, from the
// saved step and the screens that are open; so a line picks up again after a relaunch, the back key or a stray tap.
class FTUEManager : public LoomSingleton<FTUEManager> {
public:
    // The registry's own table.
    FtueProgress& ftueProgess() const;
    FTUE_Step StepOf(std::string_view line) const { return ftueProgess().ValueOr(line); }
    // Whether a scripted line is asking something of the player.
    bool IsGuiding() const { return static_cast<bool>(shownCue); }

    // The city's marker on the map.
    static GameObject& PlateOf(std::string_view missionId);

    // A cue that is still due comes back in the next frame.
    void ResetFtueGraphics();
    void HideFinger();
    void HideStorytellerButton();
    // A screen over the map has closed.
    void MapEntered();
    void NewMissionStarted();
    void WaveStarted();
    void MissionFinished(std::string_view missionId);
    void CountTowardRateUs();

    // ShowMap
    void IntroAnimationComplete();
    void StartFtueMission();

    // FtueMission
    void HeroUpgraded();
    double SecondsSinceUpgrade() const { return Time::unscaledNow() - upgradedAt; }
    void HeroLevelIncreased();
    void ShowHeroMenu();
    void HeroMenuClosed();
    void SkillTapped(const SkillTreeNode& node);
    void SkillUpgraded(const SkillTreeNode& node);
    void RewardClaimed(const Reward& reward);
    void WeaponUpgraded();
    Routine BossEntered();
    void HordeEntered();
    void ZombieHit(Zombie* zombie);
    void ShowSpecialPopup();
    void WeaponSelected();
    void WeaponChanged();

    // AbilityTutorial
    void SpecialAbilityUsed(Hero* hero);

    // HeroSummonTutorial
    void MissionUnlocked();
    void MissionDetailsShownOrClosed(BigPopup_MissionDetails& popup, ButtonWrapper& actionButton, Button& closeButton,
                                     bool shown);
    void SummonScreenShown();
    void DailySummonScreenShown();
    void SummonCompleted();
    void SummonedHeroHidden();

    // FightBossTutorial
    void FightBossButtonShown();
    void FightBossButtonPressed();
    void GameplayZoneTapped();

    // EventsTutorial
    void EventsMenuShown();
    void DailyRewardClaimed();
    void GenericEventMenuShown();

    // CruxTutorial
    void CruxSelectLeagueMenuOpen() { RefreshCue(); }
    void CruxFTUESelectLeague();
    void CruxFTUEChooseHeroesOpen() { cruxRulesExplained = false; }
    void CruxFTUEMissionStarted();
    void CruxFTUEFightStarted();
    void CruxFTUEHide();

    // These change no step, only what there is to point at.
    Routine ShowHeroTab() { return RefreshCueOnceLaidOut(); }
    Routine SkillTabOpened() { return RefreshCueOnceLaidOut(); }
    Routine MissionMenuEntered() { return RefreshCueOnceLaidOut(); }
    void MissionMenuClosed() { RefreshCue(); }
    void SkillPointAssigned() { RefreshCue(); }
    void ShowWeaponsDetailsMenu() { RefreshCue(); }
    void NewMissionScreenShownOrUpdated() { RefreshCue(); }
    void WaveIncremented() { RefreshCue(); }
    void JourneyEventMenuShown() { RefreshCue(); }
    void JourneyEventMenuClosed() { RefreshCue(); }
    void EventsMenuClosed() { RefreshCue(); }
    void AddedGold() {}

    // The battle is held for the player: waves repeat, kills pay nothing and abilities do not recharge.
    bool blocked = false;
    int nbTimesUsedFightBossButton = 0;

private:
    using ButtonNames = std::optional<List<std::string>>;

    void OnStart() override;
    void OnUpdate() override;
    static bool IsRunning();
    // Also asks for a save, and reports the milestone if it has a name.
    void MoveTo(std::string_view line, FTUE_Step step, std::string_view milestone = "");
    double SecondsAtStepOf(std::string_view line) const {
        return Time::unscaledNow() - movedAt.ValueOr(line, resumedAt);
    }
    FtueCue CurrentCue() const;
    void RefreshCue();
    Routine RefreshCueOnceLaidOut();
    Routine DelayedMapChecks();
    void LockMap();
    static FtueCue RewardsPopupCue();

    void AdvanceShowMap();
    FtueCue ShowMapCue() const;
    void NextIntroLine() { ++introLinesRead; }

    bool FirstMissionIsAt(FTUE_Step step) const;
    void MoveFirstMissionTo(FTUE_Step step, std::string_view milestone = "");
    void AdvanceFirstMission();
    void AdvanceFirstMissionStep();
    bool FirstMissionHoldsBattle() const;
    void GateHeroPage() const;
    void BringInSecondHero();
    void SecondHeroIntroduced() { introducesSecondHero = false; }
    void SpecialWeaponExplained();
    void EndFirstMission();
    void FinishLeftOverFirstMission();
    FtueCue FirstMissionCue() const;
    FtueCue LevelUpCue() const;
    FtueCue SkillCue() const;
    FtueCue EquipCue() const;

    void AdvanceAbility();
    void SlowDownForAbility() const;
    FtueCue AbilityCue() const;

    void AdvanceHeroSummon();
    FtueCue HeroSummonCue() const;

    FtueCue FightBossCue() const;

    void AdvanceBigSummon();
    void ChestSummoned(const ChestSummonInfo& pull);
    FtueCue BigSummonCue() const;

    bool RulesAreDue() const;
    void AdvanceRules();
    FtueCue RulesCue() const;

    void AdvanceEvents();
    void EventRewardClaimed(const GlobalCallbacks::EventRewardClaimed& claim);
    FtueCue EventsCue() const;

    void AdvanceCrux();
    void CruxRulesExplained() { cruxRulesExplained = true; }
    FtueCue CruxCue() const;
    FtueCue CruxSkillsCue() const;

    // None of this is saved: a line that is resumed does without it.
    FtueCue shownCue;
    // By line. One that has not moved since the launch has been at its step since the flow was resumed.
    OrderedMap<std::string, double> movedAt;
    double resumedAt = 0;
    double upgradedAt = 0;
    ButtonNames freeMapButtons;
    bool locksMapControls = false;
    int introLinesRead = 0;
    // When the player last had nothing to spend, or spent it. Empty until the first upgrade.
    std::optional<double> keptUpAt;
    bool guidedSkillSelected = false;
    bool introducesSecondHero = false;
    bool specialWeaponSelected = false;
    bool specialWeaponChanged = false;
    bool awaitsUnlockAnimation = false;
    double couldSummonAt = 0;
    int wavesSinceFightButton = 0;
    double invitesToEventsUntil = 0;
    bool cruxRulesExplained = false;
    bool cruxSkillsShown = false;
};
