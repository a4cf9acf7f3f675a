// FtueMission: how the first mission moves from step to step. FirstMissionCues.cpp has what the player sees of it.

#include "battle/hud/HeroHolderMenu.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "missions/screens/MissionMenu.h"
#include "rewards/model/Reward.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/lines/FirstMission.h"
#include "ui/menus/MenuController.h"

namespace {

constexpr int kLevelThatGivesASkill = 2;
constexpr float kBossHealthThatCallsForHelp = 0.75f;

void ReportFirstMission(std::string_view milestone) {
    AnalyticsManager::instance()->SendTutorialStep(FtueType::FtueMission, milestone);
}

bool HasClaimed(int stage) {
    const auto reward = MissionManager::CurrentMission()->FTUEGetBreadcrumbForLevel(stage + 1);
    return !reward || reward->rewardClaimed;
}

// An open page cannot be left at this step, so its weapon is the one that counts.
bool HasWeaponToUpgrade() {
    const WeaponDetailsMenu& page = *MenuController::instance()->GetWeaponDetailsMenu(true);
    const WeaponData* weapon = page.IsContentActive()
                                   ? page.data.get()
                                   : FirstMission::FirstHero().data->GetEquippedWeapon(WeaponType::eRanged);
    return weapon && weapon->CanUpgrade();
}

bool HasWeaponToEquip() {
    return std::ranges::any_of(InventoryManager::weaponsData(), [](const auto& owned) {
        const WeaponData& weapon = *owned.second;
        return weapon.slot() == WeaponType::eSpecial && weapon.heroId() != FirstMission::SecondHero().data->id();
    });
}

void CloseHeroScreens() {
    MenuController::instance()->GetWeaponDetailsMenu(true)->HideContent();
    MenuController::instance()->GetEquipWeaponMenu(true)->HideContent();
    if (HeroMenu::gameplayInstance()->IsContentActive()) HeroMenu::gameplayInstance()->HideContent();
}

bool IsTaughtOnHeroPage(FTUE_Step step) {
    return step == FTUE_Step::skillUpgrade || step == FTUE_Step::upgradeWeapon || step == FTUE_Step::equipWeapon;
}

}  // namespace

bool FTUEManager::FirstMissionIsAt(FTUE_Step step) const {
    return StepOf(FtueType::FtueMission) == step && IsRunning() && FirstMission::IsBeingFought();
}

void FTUEManager::MoveFirstMissionTo(FTUE_Step step, std::string_view milestone) {
    MoveTo(FtueType::FtueMission, step, milestone);
    blocked = FirstMissionHoldsBattle();
    GateHeroPage();
    ScrollView& loadout = *FtueTargets::instance()->loadoutGrid->parent()->GetComponent<ScrollView>();
    loadout.SetAxes(step == FTUE_Step::equipWeapon ? Axes::None : Axes::Vertical);
    // Each of these was kept from the player until now.
    const FtueTargets& targets = *FtueTargets::instance();
    if (step == FTUE_Step::skillUpgrade) targets.heroCard->GetComponent<HeroHolderMenu>()->SetUp();
    if (step == FTUE_Step::collectScraps) targets.stageRewards->SetActive(true);
}

void FTUEManager::AdvanceFirstMission() {
    if (StepOf(FtueType::FtueMission) == FTUE_Step::endFTUE) return;
    if (MissionManager::instance()->IsMissionFinished(MissionId::FTUE)) return EndFirstMission();
    if (!FirstMission::IsBeingFought()) return;

    HeroMenu& page = *HeroMenu::gameplayInstance();
    HeroData& pupil = *FirstMission::FirstHero().data;
    if (IsTaughtOnHeroPage(StepOf(FtueType::FtueMission)) && page.IsContentActive() && page.heroData.get() != &pupil)
        page.ShowOtherHeroMenu(pupil, 0);
    AdvanceFirstMissionStep();
    blocked = FirstMissionHoldsBattle();
}

// Ends the steps that wait for the battle, and passes over a lesson that has been done unasked or no longer can be.
void FTUEManager::AdvanceFirstMissionStep() {
    using enum FTUE_Step;
    using namespace FirstMission;
    switch (StepOf(FtueType::FtueMission)) {
        case heroLevelUp:
            if (keptUpAt && !FirstHero().CanUpgrade()) keptUpAt = Time::unscaledNow();
            return HeroLevelIncreased();
        case skillUpgrade:
            if (FirstHero().data->skillTreePoints() < 1) MoveFirstMissionTo(firstBreadcrumb);
            return;
        case firstBreadcrumb:
            if (HasPassed(kScrapStage)) MoveFirstMissionTo(collectScraps, "first_breadcrumb");
            return;
        case collectScraps:
            if (HasClaimed(kScrapStage)) MoveFirstMissionTo(upgradeWeapon);
            return;
        case upgradeWeapon:
            if (!HasWeaponToUpgrade()) MoveFirstMissionTo(activateAdditionalHero);
            return;
        case activateAdditionalHero:
            if (HasPassed(kWeaponStage)) BringInSecondHero();
            return;
        case bossKilled:
            if (HasPassed(kWeaponStage) && !introducesSecondHero) MoveFirstMissionTo(secondBreadcrumb);
            return;
        case secondBreadcrumb:
            if (HasPassed(kWeaponStage)) MoveFirstMissionTo(collectWeapon, "second_breadcrumb");
            return;
        case collectWeapon:
            if (HasClaimed(kWeaponStage)) MoveFirstMissionTo(equipWeapon);
            return;
        case equipWeapon:
            specialWeaponChanged |= FirstHero().data->GetEquippedWeapon(WeaponType::eSpecial) != nullptr;
            if (!specialWeaponChanged && !HasWeaponToEquip()) MoveFirstMissionTo(setSpecialAbility);
            return;
        case setSpecialAbility:
        case useSpecialAbility: return;
        default: return EndFirstMission();
    }
}

bool FTUEManager::FirstMissionHoldsBattle() const {
    using enum FTUE_Step;
    switch (StepOf(FtueType::FtueMission)) {
        case heroLevelUp: return FirstMission::FirstHero().CanUpgrade();
        case bossKilled: return introducesSecondHero;
        case skillUpgrade:
        case collectScraps:
        case upgradeWeapon:
        case collectWeapon:
        case equipWeapon:
        case useSpecialAbility: return true;
        default: return false;
    }
}

void FTUEManager::GateHeroPage() const {
    ButtonNames usable;
    if (FirstMissionIsAt(FTUE_Step::upgradeWeapon) || FirstMissionIsAt(FTUE_Step::equipWeapon)) {
        usable = {"HeroButton"};
    } else if (FirstMissionIsAt(FTUE_Step::firstBreadcrumb)) {
        usable = {"SkillsButton", "CloseButton"};
        for (int node = 0; node <= SkillTree::talentNumber; ++node) usable->push_back(std::to_string(node));
    }
    HeroMenu::gameplayInstance()->ToActivate(usable ? &*usable : nullptr);
}

void FTUEManager::HeroUpgraded() {
    upgradedAt = Time::unscaledNow();
    if (!FirstMissionIsAt(FTUE_Step::heroLevelUp)) return;
    if (!std::exchange(keptUpAt, Time::unscaledNow())) ReportFirstMission("hero_upgraded");
    blocked = false;
}

void FTUEManager::HeroLevelIncreased() {
    if (FirstMissionIsAt(FTUE_Step::heroLevelUp) &&
        FirstMission::FirstHero().data->heroLevel() >= kLevelThatGivesASkill)
        MoveFirstMissionTo(FTUE_Step::skillUpgrade, "hero_level_up");
}

void FTUEManager::ShowHeroMenu() {
    guidedSkillSelected = false;
    if (IsRunning()) GateHeroPage();
}

void FTUEManager::HeroMenuClosed() {
    if (!FirstMissionIsAt(FTUE_Step::firstBreadcrumb)) return;
    GateHeroPage();
    // The step's remark has been waiting behind the page.
    if (std::exchange(guidedSkillSelected, false)) movedAt[FtueType::FtueMission] = Time::unscaledNow();
}

void FTUEManager::SkillTapped(const SkillTreeNode& node) {
    if (FirstMissionIsAt(FTUE_Step::skillUpgrade))
        guidedSkillSelected = &node == &FirstMission::FirstHero().data->skillTree().skills[FirstMission::kGuidedSkill];
}

void FTUEManager::SkillUpgraded(const SkillTreeNode&) {
    if (FirstMissionIsAt(FTUE_Step::skillUpgrade) && guidedSkillSelected)
        MoveFirstMissionTo(FTUE_Step::firstBreadcrumb, "skill_upgraded");
}

void FTUEManager::RewardClaimed(const Reward& reward) {
    if (FirstMissionIsAt(FTUE_Step::collectScraps) && reward.rewardType == RewardType::Scrap) {
        MoveFirstMissionTo(FTUE_Step::upgradeWeapon, "scraps_collected");
    } else if (FirstMissionIsAt(FTUE_Step::collectWeapon) && reward.rewardType == RewardType::Weapon) {
        MoveFirstMissionTo(FTUE_Step::equipWeapon, "weapon_collected");
    } else {
        return;
    }
    MissionMenu::instance()->HideContent();
}

void FTUEManager::WeaponUpgraded() {
    if (!FirstMissionIsAt(FTUE_Step::upgradeWeapon)) return;
    MoveFirstMissionTo(FTUE_Step::activateAdditionalHero, "weapon_upgraded");
    CloseHeroScreens();
}

Routine FTUEManager::BossEntered() {
    if (FirstMissionIsAt(FTUE_Step::activateAdditionalHero)) ReportFirstMission("boss_entered");
    co_return;
}

void FTUEManager::HordeEntered() {
    if (IsRunning() && FirstMission::IsBeingFought()) ReportFirstMission("horde_entered");
}

void FTUEManager::ZombieHit(Zombie* zombie) {
    if (!zombie->isBoss) return;
    if (FirstMissionIsAt(FTUE_Step::activateAdditionalHero)) {
        if (zombie->currentHp <= zombie->hp * kBossHealthThatCallsForHelp) BringInSecondHero();
    } else if (FirstMissionIsAt(FTUE_Step::bossKilled) && zombie->currentHp <= GVNumber::Zero) {
        MoveFirstMissionTo(FTUE_Step::secondBreadcrumb, "boss_killed");
    }
}

void FTUEManager::BringInSecondHero() {
    Hero& hero = FirstMission::SecondHero();
    hero.gameObject().SetActive(true);
    hero.ChangeState(hero.startState);
    NotificationCenter::PostNotification("ActivatedHero", &hero);
    introducesSecondHero = true;
    MoveFirstMissionTo(FTUE_Step::bossKilled, "additional_hero_activated");
}

void FTUEManager::ShowSpecialPopup() {
    specialWeaponSelected = false;
    if (FirstMissionIsAt(FTUE_Step::equipWeapon)) ReportFirstMission("equip_weapon_select_weapon_slot");
}

void FTUEManager::WeaponSelected() {
    if (!FirstMissionIsAt(FTUE_Step::equipWeapon)) return;
    specialWeaponSelected = true;
    GameStateManager::Instance()->RequestSave();
}

void FTUEManager::WeaponChanged() {
    if (!FirstMissionIsAt(FTUE_Step::equipWeapon)) return;
    specialWeaponChanged = true;
    ReportFirstMission("equip_weapon_complete");
}

void FTUEManager::SpecialWeaponExplained() {
    if (!FirstMissionIsAt(FTUE_Step::equipWeapon)) return;
    MoveFirstMissionTo(FTUE_Step::setSpecialAbility);
    CloseHeroScreens();
}

void FTUEManager::MissionFinished(std::string_view missionId) {
    if (!IsRunning() || missionId != MissionId::FTUE) return;
    EndFirstMission();
    ReportFirstMission("ftue_mission_finished");
    awaitsUnlockAnimation = true;
}

void FTUEManager::EndFirstMission() {
    MoveTo(FtueType::AbilityTutorial, FTUE_Step::abilityTutorialFinished);
    MoveFirstMissionTo(FTUE_Step::endFTUE, "ftue_complete");
}

void FTUEManager::FinishLeftOverFirstMission() {
    Mission& mission = *MissionManager::FindMission(MissionId::FTUE);
    if (mission.finished() || !MapManager::instance()->IsContentActive()) return;
    // Closing the settings before it has been begun must not cost the player the mission.
    if (StepOf(FtueType::ShowMap) != FTUE_Step::endShowMapTutorial) return;
    mission.SetCurrentLevel(mission.nbLevels());
    mission.CollectAllBreadcrumbsLeft(true);
    // Only a mission that has been started opens the next one as it finishes.
    mission.save->started = true;
    mission.FinishMission();
    MapManager::instance()->requestCityPlatesUpdate = true;
}
