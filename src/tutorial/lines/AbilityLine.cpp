// AbilityTutorial: the last lesson of the first mission. A player who has found the button unaided is spared it.

#include "battle/abilities/ActivatedAbility.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/lines/FirstMission.h"

namespace {

bool AbilityIsCharged() {
    Hero& hero = FirstMission::FirstHero();
    // Not its status, which is reset for a moment whenever the squad sets off for the next wave.
    return hero.ability && hero.ability->GetCooldownLeft() <= 0 && !hero.IsAbilityActive() && !hero.IsDead();
}

}  // namespace

void FTUEManager::AdvanceAbility() {
    using enum FTUE_Step;
    if (!FirstMissionIsAt(setSpecialAbility) && !FirstMissionIsAt(useSpecialAbility)) return;
    if (StepOf(FtueType::AbilityTutorial) == abilityTutorialFinished) return EndFirstMission();

    // Holding the battle also holds the cooldown, so the lesson steps back whenever the ability is not charged.
    if (!AbilityIsCharged()) {
        MoveTo(FtueType::AbilityTutorial, abilityTutorialInactive);
        if (FirstMissionIsAt(useSpecialAbility)) MoveFirstMissionTo(setSpecialAbility);
    } else if (LevelManager::instance()->AcquireTarget(&FirstMission::FirstHero())) {
        MoveTo(FtueType::AbilityTutorial, abilityTutorialActive, "ability_shown");
        if (FirstMissionIsAt(setSpecialAbility)) MoveFirstMissionTo(useSpecialAbility);
    }
}

// The zombies do not wait, but they take their time while the player is shown the button.
void FTUEManager::SlowDownForAbility() const {
    const bool isShown = FTUEui::mapInstance()->pointedObject() == FtueTargets::instance()->heroAbility.get();
    if (isShown != GameTimeManager::slowMotion()) GameTimeManager::SetSlowMotion(isShown);
}

void FTUEManager::SpecialAbilityUsed(Hero*) {
    if (IsRunning() && FirstMission::IsBeingFought())
        MoveTo(FtueType::AbilityTutorial, FTUE_Step::abilityTutorialFinished, "ability_used");
}

FtueCue FTUEManager::AbilityCue() const {
    if (StepOf(FtueType::AbilityTutorial) != FTUE_Step::abilityTutorialActive) return {};
    // The button does nothing on the walk between two waves, so only the words stay.
    if (!FirstMission::IsBeingFought() || !FirstMission::FirstHero().CanUseAbility())
        return FtueCue::Say("String_ftue_ability", StorytellerAnchor::Middle);
    return FtueCue::Insist(*FtueTargets::instance()->heroAbility, "String_ftue_ability").At(StorytellerAnchor::Middle);
}
