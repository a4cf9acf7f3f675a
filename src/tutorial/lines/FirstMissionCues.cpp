// FtueMission: what the player is shown at each step. A cue begins with the innermost screen that is open.

#include "battle/driver/LevelManager.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/HeroTabMenu.h"
#include "heroes/screens/page/SkillsTabMenu.h"
#include "missions/screens/MissionMenu.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/lines/FirstMission.h"
#include "ui/menus/MenuController.h"
#include "ui/widgets/buttons/TabButton.h"

namespace {

// How long a remark stays that asks nothing of the player.
constexpr double kRemarkSeconds = 7;
// How long gold may lie unspent before the storyteller insists.
constexpr double kSecondsOfPatience = 5;

bool BattleShows() {
    return !HeroMenu::gameplayInstance()->IsContentActive() && !MissionMenu::instance()->content->activeSelf();
}

FtueCue Remark(std::string_view text, bool isDue, StorytellerAnchor anchor = StorytellerAnchor::Middle) {
    return isDue && BattleShows() ? FtueCue::Say(text, anchor) : FtueCue{};
}

FtueCue ClaimCue(int stage, std::string_view text) {
    const MissionMenu& menu = *MissionMenu::instance();
    if (!menu.content->activeSelf())
        return FtueCue::Insist(*FtueTargets::instance()->stageRewards, text).At(StorytellerAnchor::Middle);
    return FtueCue::Insist(*menu.rewardListContent->child(stage - 1).FindDescendant("Claim"));
}

// The way from the battle to one of the first hero's weapon slots.
FtueCue SlotCue(GameObject& slot, std::string_view openText, std::string_view slotText) {
    const HeroMenu& page = *HeroMenu::gameplayInstance();
    if (!page.IsContentActive())
        return FtueCue::Insist(*FtueTargets::instance()->heroPortrait, openText).At(StorytellerAnchor::Middle);
    if (!page.HeroTab->gameObject().activeSelf())
        return FtueCue::Insist(page.heroTabButton->gameObject(), "String_ftue_hero_tab");
    return FtueCue::Insist(slot, slotText).At(StorytellerAnchor::Lower);
}

FtueCue UpgradeWeaponCue() {
    if (MenuController::instance()->GetWeaponDetailsMenu(true)->IsContentActive())
        return FtueCue::Insist(*FtueTargets::instance()->weaponUpgrade, "String_ftue_weapon_upgrade");
    return SlotCue(*HeroMenu::gameplayInstance()->HeroTab->rangeWeapon, "String_ftue_weapon_open",
                   "String_ftue_weapon_slot");
}

}  // namespace

FtueCue FTUEManager::FirstMissionCue() const {
    using enum FTUE_Step;
    if (!MissionManager::instance()->IsFTUEMissionActive()) return {};
    if (const FtueCue reward = RewardsPopupCue()) return reward;
    if (!FirstMission::IsBeingFought()) return FtueCue::Suggest(*FtueTargets::instance()->missionClaim);

    const HeroMenu& page = *HeroMenu::gameplayInstance();
    const LevelManager& battle = *LevelManager::instance();
    // Whoever has just lost to a boss or horde would take praise for mockery.
    const bool remarkIsDue =
        SecondsAtStepOf(FtueType::FtueMission) < kRemarkSeconds && !MissionManager::CurrentMission()->hasALoopingWave();
    switch (StepOf(FtueType::FtueMission)) {
        case heroLevelUp: return LevelUpCue();
        case skillUpgrade: return SkillCue();
        case firstBreadcrumb:
            if (!page.IsContentActive()) return Remark("String_ftue_tap_zombies", remarkIsDue);
            return guidedSkillSelected ? FtueCue::Insist(page.closeButton->gameObject(), "String_ftue_skill_done")
                                       : FtueCue{};
        case collectScraps:
            if (page.IsContentActive()) return FtueCue::Suggest(page.closeButton->gameObject());
            return ClaimCue(FirstMission::kScrapStage, "String_ftue_first_reward");
        case upgradeWeapon: return UpgradeWeaponCue();
        case activateAdditionalHero:
            if (battle.GetWaveType() == WaveType::Boss) return Remark("String_ftue_boss", true);
            return Remark("String_ftue_keep_upgrading", remarkIsDue);
        case bossKilled:
            if (!introducesSecondHero || !BattleShows()) return {};
            return FtueCue::Say("String_ftue_second_hero", StorytellerAnchor::Cards,
                                &FTUEManager::SecondHeroIntroduced);
        case collectWeapon:
            if (page.IsContentActive()) return FtueCue::Suggest(page.closeButton->gameObject());
            return ClaimCue(FirstMission::kWeaponStage, "String_ftue_second_reward");
        case equipWeapon: return EquipCue();
        case endFTUE: return Remark("String_ftue_last_stretch", remarkIsDue, StorytellerAnchor::Cards);
        default: return {};
    }
}

FtueCue FTUEManager::LevelUpCue() const {
    GameObject& upgrade = *FtueTargets::instance()->heroUpgrade;
    if (!FirstMission::FirstHero().CanUpgrade()) return Remark("String_ftue_battle", !keptUpAt);
    if (!keptUpAt) return FtueCue::Insist(upgrade, "String_ftue_upgrade").At(StorytellerAnchor::Middle);
    if (Time::unscaledNow() - *keptUpAt < kSecondsOfPatience) return FtueCue::Suggest(upgrade);
    return FtueCue::Insist(upgrade, "String_ftue_upgrade_more").At(StorytellerAnchor::Middle);
}

FtueCue FTUEManager::SkillCue() const {
    const HeroMenu& page = *HeroMenu::gameplayInstance();
    if (!page.IsContentActive())
        return FtueCue::Insist(*FtueTargets::instance()->heroPortrait, "String_ftue_skill_open")
            .At(StorytellerAnchor::Middle);
    if (!page.SkillsTab->gameObject().activeSelf()) return FtueCue::Insist(page.skillsTabButton->gameObject());
    if (guidedSkillSelected)
        return FtueCue::Insist(page.SkillsTab->upgradeButton->gameObject(), "String_ftue_skill_upgrade")
            .At(StorytellerAnchor::Middle);
    return FtueCue::Insist(*page.SkillsTab->talentTreeNodes[FirstMission::kGuidedSkill], "String_ftue_skill_pick");
}

FtueCue FTUEManager::EquipCue() const {
    if (specialWeaponChanged)
        return FtueCue::Say("String_ftue_equipped", StorytellerAnchor::Lower, &FTUEManager::SpecialWeaponExplained);
    if (!MenuController::instance()->GetEquipWeaponMenu(true)->IsContentActive()) {
        return SlotCue(*HeroMenu::gameplayInstance()->HeroTab->specialWeapon, "String_ftue_equip_open",
                       "String_ftue_equip_slot");
    }
    const FtueTargets& targets = *FtueTargets::instance();
    if (specialWeaponSelected) return FtueCue::Insist(*targets.loadoutChange);
    // The loadout of another slot may have nothing to pick.
    GameObject* first = targets.loadoutGrid->childCount() > 0 ? &targets.loadoutGrid->child(0) : nullptr;
    return first && FTUEui::CanBeTapped(*first) ? FtueCue::Insist(*first) : FtueCue::Suggest(*targets.loadoutClose);
}
