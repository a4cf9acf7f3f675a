/*
 * Carries out the actions that steps of the data-driven tutorials name. Perform maps each action
 * to a function, and most of these build a TutorialHint and pass it to TutorialHints, which
 * replaces the hint before it. Each hint names the condition to offer when its time is up, and
 * often a check that tells when the player has done as asked. That condition goes back to the
 * state machine, whose next step may lead here again. Targets and menus are often used without a
 * null test, so a step has to run at a moment when they exist.
 */
#include "battle/combat/heroes/Hero.h"
#include "battle/hud/HeroHolderMenu.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/raids/screens/RaidsMenu.h"
#include "guilds/raids/screens/RaidsSideIcon.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/HeroTabMenu.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/screens/rules/NewRulesMenu.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "home/BottomContentMenu.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "missions/screens/MissionMenu.h"
#include "rewards/grant/RewardsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/hints/TutorialHints.h"
#include "tutorial/hints/TutorialRegistry.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/menus/MenuController.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper.h"

namespace {

// The reminder of gold stays up until what is left would buy fewer upgrades than this.
constexpr int kUpgradesLeftOver = 5;

// The text is held as a view for as long as the hint is up, so callers must pass strings that
// outlive it, such as literals.
void ShowHint(TutorialHint hint) {
    TutorialHints::instance()->Show(std::move(hint));
}

bool MissionDetailsAreOpen() {
    return static_cast<bool>(BigPopup_MissionDetails::instance());
}

// The first test also guards the second, which would otherwise go through a null popup.
bool HardMissionDetailsAreOpen() {
    return MissionDetailsAreOpen() && BigPopup_MissionDetails::instance()->IsOfHardMission();
}

// The card is used untested, so the step that leads here needs a party with a living hero.
// HasForgottenGold checks for one.
void PointAtHeroUpgrade() {
    const HeroHolderMenu& card = *TutorialHints::NeglectedCard();
    // The hero is captured once, because each upgrade can make another card the cheapest. The cost
    // is read afresh at every check: at a cost of 100 the hint goes when less than 500 gold is
    // left, and if upgrades raise the cost to 120, when less than 600 is left.
    const auto goldIsSpent = [hero = card.hero] {
        return !hero || InventoryManager::instance()->GetCurrentGold() < hero->GetUpgradeCost() * kUpgradesLeftOver;
    };
    ShowHint({.text = "String_hint_upgrade_hero",
              .target = card.gameObject().FindDescendant("Upgrade"),
              .anchor = StorytellerAnchor::Middle,
              .hide = TutorialCondition::UpgrHero_HideHintCondition,
              .isHeeded = goldIsSpent});
}

// The two outcomes differ: opening the mission menu offers the opened condition, while running out
// of time offers the hiding one.
void PointAtStageRewards() {
    ShowHint({.text = "String_hint_stage_rewards",
              .target = FtueTargets::instance()->stageRewards,
              .anchor = StorytellerAnchor::Cards,
              .hide = TutorialCondition::ColBread_HideHintCondition,
              .next = TutorialCondition::ColBread_OpenedCondition,
              .isHeeded = [] { return MissionMenu::instance()->content->activeSelf(); }});
}

// Without a check or a next condition, nothing here notices that the hero was tapped. The hint
// stays until another action replaces or hides it, or its time runs out.
void PointAtWeaponOwner() {
    ShowHint({.text = "String_hint_weapon_hero",
              .target = FtueTargets::instance()->heroPortrait,
              .anchor = StorytellerAnchor::Middle,
              .hide = TutorialCondition::UpWeapon_HideHintCondition});
}

void PointAtWeaponSlot() {
    // A hero with points to spend opens on the skills.
    HeroMenu::gameplayInstance()->ShowHeroTab();
    // Heeded when the hero menu is closed. Going on to the weapon is not noticed here, so that
    // step has to be offered from elsewhere.
    ShowHint({.text = "String_hint_weapon_slot",
              .target = HeroMenu::gameplayInstance()->HeroTab->rangeWeapon,
              .anchor = StorytellerAnchor::Lower,
              .hide = TutorialCondition::UpWeapon_HideHintCondition,
              .isHeeded = [] { return !HeroMenu::gameplayInstance()->IsContentActive(); }});
}

void PointAtWeaponUpgrade() {
    ShowHint({.text = "String_hint_weapon_upgrade",
              .target = FtueTargets::instance()->weaponUpgrade,
              .hide = TutorialCondition::UpWeapon_HideHintCondition,
              .isHeeded = [] { return !MenuController::instance()->GetWeaponDetailsMenu(true)->IsContentActive(); }});
}

// The id must belong to a known mission, as the result is not tested. Unlike the travelling for
// goals, this sets no time aside for exploring, since a hint follows at once.
void TravelToPlate(std::string_view missionId) {
    MapManager& map = *MapManager::instance();
    const Mission& mission = *MissionManager::FindMission(missionId);
    map.MoveToPositionAnimated(map.locationScript->GetLocation(mission.location()).coordinates);
}

// The details of any mission count as heeding this, not just those of Augusta.
void PointAtAugusta() {
    TravelToPlate(MissionId::Augusta);
    ShowHint({.text = "String_hint_augusta",
              .target = &FTUEManager::PlateOf(MissionId::Augusta),
              .anchor = StorytellerAnchor::Lower,
              .hide = TutorialCondition::FGOffTut_HideHintCondition,
              .isHeeded = MissionDetailsAreOpen});
}

// Heeded by the result, the map being up, so it doesn't matter how the player got there.
void PointAtMapButton() {
    ShowHint({.text = "String_hint_leave_battle",
              .target = TutorialHints::instance()->mapButton,
              .anchor = StorytellerAnchor::Cards,
              .hide = TutorialCondition::FGOffTut_HideHintCondition,
              .isHeeded = [] { return MapManager::instance()->IsContentActive(); }});
}

void ShowOfflineProgress() {
    // The popup has to be opened before the hint is shown. It holds the target, and with no
    // details open the hint would count as heeded at the next update.
    const auto popup = PopupReferences::instance()->ShowMissionDetailsPopupForGuidedFTUE(MissionId::Augusta);
    ShowHint({.text = "String_hint_offline_progress",
              .target = &popup->GetOkButton()->gameObject(),
              .anchor = StorytellerAnchor::Upper,
              .hide = TutorialCondition::FGOffTut_HideHintCondition,
              .isHeeded = std::not_fn(MissionDetailsAreOpen)});
}

// Heeded when the hero selection closes, whether the player started the mission or backed out.
void ExplainTimeAway() {
    ShowHint({.text = "String_hint_time_away",
              .target = &HeroSelectionScreen::instance()->startButton->gameObject(),
              .anchor = StorytellerAnchor::Middle,
              .hide = TutorialCondition::EGuidTut_HideHintCondition,
              .isHeeded = [] { return !HeroSelectionScreen::instance()->IsContentActive(); }});
}

// Grants the nuggets as one gift with a single reward. It neither shows nor hides a hint, so one
// that is already up stays.
void GiveNuggets() {
    RewardsManager& rewards = *RewardsManager::instance();
    const auto amount = static_cast<float>(rewards.GetNuggetCompensationValue());
    rewards.AddGift({std::make_shared<Reward>(RewardType::Nugget, ItemIds::kNugget, amount)});
}

// Stricter than the hint for Augusta: the details must be those of a hard mission, because
// ExplainHardMission then points at parts of that popup.
void PointAtHardBurlington() {
    TravelToPlate(MissionId::Burlington);
    ShowHint({.text = "String_hint_hard_city",
              .target = &FTUEManager::PlateOf(MissionId::Burlington),
              .anchor = StorytellerAnchor::Lower,
              .hide = TutorialCondition::HardMode_HideHint_Condition,
              .next = TutorialCondition::HardMode_Next_Condition,
              .isHeeded = HardMissionDetailsAreOpen});
}

// With a next condition and no check, this waits for a tap anywhere, and if none comes the time
// limit offers the hiding condition instead. Should the popup have been closed meanwhile, the
// target is null and the text appears without a pointer.
void ExplainHardMission(std::string_view text, std::string_view partName, StorytellerAnchor anchor) {
    const auto popup = BigPopup_MissionDetails::instance();
    ShowHint({.text = text,
              .target = popup ? popup->gameObject().FindDescendant(partName) : nullptr,
              .anchor = anchor,
              .hide = TutorialCondition::HardMode_HideHint_Condition,
              .next = TutorialCondition::HardMode_Next_Condition});
}

// The name of the action's enumerator is sent along with the step, so renaming the enumerator
// changes what is reported.
void ReportHardMode(TutorialAction action, std::string_view step) {
    AnalyticsManager::instance()->SendTutorialHardModeStep(EnumName(action), step);
}

// Heeded as soon as MapIsClear no longer holds. It doesn't ask whether it was the guild tab that
// covered the map.
void PointAtGuildTab() {
    ShowHint({.text = "String_hint_guild_tab",
              .target = &BottomContentMenu::instance()->ButtonOf(MainMenuButton::Guild)->gameObject(),
              .anchor = StorytellerAnchor::Middle,
              .hide = TutorialCondition::GuildUnl_HideHintCondition,
              .isHeeded = std::not_fn(MapIsClear)});
}

void ExplainGuildList() {
    // Both conditions are the same on purpose: a tap and the time limit end this alike, but
    // without a next condition the storyteller would not react to a tap. There is no target, so
    // nothing is pointed at.
    ShowHint({.text = "String_hint_guild_list",
              .anchor = StorytellerAnchor::Lower,
              .hide = TutorialCondition::GuildUnl_HideHintCondition,
              .next = TutorialCondition::GuildUnl_HideHintCondition});
}

void PointAtGuildRules() {
    const Ref<NewRulesMenu> rules = NewRulesMenu::instance();
    // Closing the menu counts as well as reaching the raid tab, or the hint would go on pointing
    // into a closed menu. The check holds on to the menu that was open when the hint was made.
    ShowHint({.text = "String_hint_guild_rules",
              .target = &rules->TabButton(RuleTab::Raid),
              .anchor = StorytellerAnchor::Lower,
              .hide = TutorialCondition::GuildRul_HideHintCondition,
              .isHeeded = [rules] { return !rules->IsContentActive() || rules->shownTab() == RuleTab::Raid; }});
}

// The icon must exist by now, which the starting condition for raids checks. A tap anywhere goes
// on to the next condition, not just one on the icon.
void PointAtRaidsIcon() {
    ShowHint({.text = "String_hint_raids",
              .target = &RaidsSideIcon::instance()->gameObject(),
              .anchor = StorytellerAnchor::Lower,
              .hide = TutorialCondition::GuildRds_HideHintCondition,
              .next = TutorialCondition::GuildRds_NextCondition});
}

// No new hint follows to replace the old one, so it is hidden explicitly.
void OpenRaidGuide() {
    TutorialHints::instance()->Hide();
    RaidsSideIcon::instance()->OpenRaids();
    // Opening the raids need not have brought the menu up, so the guide is shown only if the menu
    // exists and is active.
    if (RaidsMenu::exists() && RaidsMenu::instance()->IsContentActive()) RaidsMenu::instance()->ShowTutorial();
}

}  // namespace

// Called at the very end of a step, when the state machine has already moved on. An action may
// therefore offer another condition from in here.
void TutorialRegistry::Perform(TutorialAction action) {
    using enum TutorialAction;
    // Without a default case, a compiler that checks switches over enums can report an action that
    // was left out.
    switch (action) {
        case None: return;
        // A heeded or expired hint doesn't leave by itself, so tutorials need a step with this
        // action or one that shows another hint.
        case HideHintAction: return TutorialHints::instance()->Hide();
        case UpgrHero_ShowHintAction: return PointAtHeroUpgrade();
        case ColBread_ShowHintAction: return PointAtStageRewards();
        case UpWeapon_PointHeroAction: return PointAtWeaponOwner();
        case UpWeapon_PointSlotAction: return PointAtWeaponSlot();
        case UpWeapon_PointButtonAction: return PointAtWeaponUpgrade();
        case FGOffTut_PointAugustaAction: return PointAtAugusta();
        case FGOffTut_PointExitAction: return PointAtMapButton();
        case FGOffTut_ShowProgressAction: return ShowOfflineProgress();
        case EGuidTut_ShowHintAction: return ExplainTimeAway();
        case Rules_GiveNuggetsAction: return GiveNuggets();
        case GuildUnl_PointTabAction: return PointAtGuildTab();
        case GuildUnl_ExplainListAction: return ExplainGuildList();
        case GuildRul_PointTabAction: return PointAtGuildRules();
        case GuildRds_PointIconAction: return PointAtRaidsIcon();
        case GuildRds_OpenGuideAction: return OpenRaidGuide();
        case HardMode_PointBurlingtonAction:
            // Each step of hard mode is reported before its hint appears, so the report doesn't
            // depend on what the player does with it.
            ReportHardMode(action, "start_tutorial_hard_mode");
            return PointAtHardBurlington();
        case HardMode_PointHeroesAction:
            ReportHardMode(action, "better_heroes_hard_mode");
            return ExplainHardMission("String_hint_hard_heroes", "Conditions", StorytellerAnchor::Upper);
        case HardMode_PointRewardsAction:
            ReportHardMode(action, "show_prizez_hard_mode");
            return ExplainHardMission("String_hint_hard_rewards", "Prize", StorytellerAnchor::Lower);
        case HardMode_FinishTutorialAction:
            ReportHardMode(action, "finish_tutorial_hard_mode");
            // The last explanation is still up when the tutorial finishes.
            return TutorialHints::instance()->Hide();
    }
}
