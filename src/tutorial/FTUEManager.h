#pragma once

#include "core/singletons/LoomSingleton.h"
#include "tutorial/FtueType.h"

class Hero;
class BigPopup_MissionDetails;
class Button;
class ButtonWrapper;
class Zombie;
class Reward;
class SkillTreeNode;

// Pending(tutorial)
class FTUEManager : public LoomSingleton<FTUEManager> {
public:
    void StartFtueMission();
    void IntroAnimationComplete();
    void ResetFtueGraphics() {}
    void MissionUnlocked() {}
    void SpecialAbilityUsed(Hero* hero) {}
    void ZombieHit(Zombie* zombie) {}
    Routine BossEntered() { co_return; }
    void FightBossButtonPressed() {}
    void FightBossButtonShown() {}
    void GameplayZoneTapped() {}
    void HordeEntered() {}
    void WaveIncremented() {}
    void WaveStarted() {}
    void NewMissionScreenShownOrUpdated() {}
    void NewMissionStarted() {}
    void HideFinger() {}
    void HideStorytellerButton() {}
    void MapEntered() {}
    void ShowSpecialPopup() {}
    void WeaponSelected() {}
    void WeaponChanged() {}
    void MissionFinished(std::string_view missionId) {}
    void AddedGold() {}
    void MissionDetailsShownOrClosed(BigPopup_MissionDetails& popup, ButtonWrapper& actionButton, Button& closeButton,
                                     bool shown) {}
    void RewardClaimed(const Reward& reward) {}
    // The registry's own table.
    FtueProgress& ftueProgess() const;
    Routine MissionMenuEntered() { co_return; }
    void MissionMenuClosed() {}
    void ShowHeroMenu() {}
    void HeroMenuClosed() {}
    Routine ShowHeroTab() { co_return; }
    Routine SkillTabOpened() { co_return; }
    void SkillTapped(const SkillTreeNode& node) {}
    void SkillUpgraded(const SkillTreeNode& node) {}
    void SkillPointAssigned() {}
    void ShowWeaponsDetailsMenu() {}
    void WeaponUpgraded() {}
    void HeroUpgraded() {}
    void HeroLevelIncreased() {}

    bool blocked = false;
    int nbTimesUsedFightBossButton = 0;
};
