/*
 * Decides whether a tutorial's condition holds right now. Passes maps each condition to a check
 * that reads the state of the game and changes nothing. The reminders for battle share
 * MayRemindOf, which wants a rested player and a control that can be tapped, while most tutorials
 * that start on the map share MapIsFree. The state machine asks just before it runs a step, so
 * actions can build on what was checked here.
 */
#include "battle/combat/heroes/Hero.h"
#include "battle/hud/HeroHolderMenu.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/screens/RaidsSideIcon.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/goals/GoalManager.h"
#include "tutorial/hints/TutorialHints.h"
#include "tutorial/hints/TutorialRegistry.h"

namespace {

// Gold for this many upgrades, or this many rewards, have been forgotten rather than saved up.
constexpr int kForgottenUpgrades = 20;
constexpr int kForgottenRewards = 2;
// Whoever buys upgrades more often than this needs no reminder, however rich.
constexpr double kSecondsWithoutUpgrade = 20;

bool IsLineAt(std::string_view line, FTUE_Step step) {
    return FTUEManager::instance()->StepOf(line) == step;
}

// False between missions, when there is no current one.
bool IsFighting(std::string_view missionId) {
    const Mission* mission = MissionManager::CurrentMission();
    return mission && mission->missionId() == missionId;
}

// Reminders are for the cities up to New York, and begin once the first mission has taught its lessons.
bool MayRemindOf(const GameObject& control, TutorialCondition hide) {
    // Callers build on these tests: after this has passed, the party has a front hero to look at.
    // Keep it ahead of such uses.
    const MissionManager& missions = *MissionManager::instance();
    return missions.currentMission && !Party().empty() && IsLineAt(FtueType::FtueMission, FTUE_Step::endFTUE) &&
           !missions.IsMissionFinished(MissionId::NewYork) && TutorialHints::instance()->IsRested(hide) &&
           !FTUEManager::instance()->IsGuiding() && FTUEui::CanBeTapped(control);
}

// A goal that waits to be announced goes first. Its popup needs a clear map too, and a hint would
// compete with it.
bool MapIsFree() {
    return MapIsClear() && !GoalManager::instance()->HasCompletedGoal() && !FTUEManager::instance()->IsGuiding();
}

bool HasForgottenGold() {
    // This comes first because it needs neither a card nor a party.
    if (FTUEManager::instance()->SecondsSinceUpgrade() < kSecondsWithoutUpgrade) return false;
    const HeroHolderMenu* card = TutorialHints::NeglectedCard();
    // With an upgrade cost of 50, the reminder starts at 1000 gold, and PointAtHeroUpgrade keeps
    // it up until less than 250 is left. The gap keeps the hint from being heeded the moment it
    // appears.
    return card &&
           MayRemindOf(*card->gameObject().FindDescendant("Upgrade"), TutorialCondition::UpgrHero_HideHintCondition) &&
           InventoryManager::instance()->GetCurrentGold() >= card->hero->GetUpgradeCost() * kForgottenUpgrades;
}

// Without more levels the first mission may not be won. Whatever else was forgotten there can wait for the next city.
bool IsPastFirstMission() {
    return MissionManager::instance()->IsMissionFinished(MissionId::FTUE);
}

bool HasForgottenRewards() {
    return IsPastFirstMission() &&
           MayRemindOf(*FtueTargets::instance()->stageRewards, TutorialCondition::ColBread_HideHintCondition) &&
           MissionManager::CurrentMission()->GetNbBreadcrubmsToCollect() >= kForgottenRewards;
}

bool HasForgottenScrap() {
    // The order matters: Party().front() below needs the party that MayRemindOf has made sure of.
    if (!IsPastFirstMission() ||
        !MayRemindOf(*FtueTargets::instance()->heroPortrait, TutorialCondition::UpWeapon_HideHintCondition))
        return false;
    // Looks at the front hero alone, and at the ranged weapon alone. An upgrade waiting for
    // another hero brings no reminder.
    const WeaponData* gun = Party().front()->data->GetEquippedWeapon(WeaponType::eRanged);
    return gun && gun->CanUpgrade();
}

// True from the end of the big summon's tutorial until Augusta is first started, provided that the
// city is unlocked and the map is free.
bool HasHeroesToSpare() {
    const Mission& augusta = *MissionManager::FindMission(MissionId::Augusta);
    return IsLineAt(FtueType::BigSummonTutorial, FTUE_Step::endBigSummonTutorial) && !augusta.locked() &&
           !augusta.StartedAtLeastOnce() && MapIsFree();
}

bool IsDueFirstNuggets() {
    return MissionManager::instance()->IsMissionFinished(MissionId::Burlington) && MapIsFree();
}

// The rules' line ends with the first nugget spent, so it has ended without one only in a save older than the rules.
bool HasMissedTheRules() {
    return IsLineAt(FtueType::RulesTutorial, FTUE_Step::endRulesTutorial) && IsDueFirstNuggets() &&
           !RulesManager::instance()->AnyNuggetSpent();
}

// Without a guild client no state matches, not even Empty, so no guild tutorial starts.
bool GuildStateIs(GuildMembershipStateEnum state) {
    const GuildManager* client = OnlineManager::GuildApi();
    return client && client->MembershipState() == state && !GuildsRaidsManager::instance()->IsMissionLocked() &&
           !OnlineManager::instance()->AreGuildsFlaggedAsDisabled();
}

}  // namespace

bool TutorialRegistry::Passes(TutorialCondition condition) {
    using enum TutorialCondition;
    switch (condition) {
        case UpgrHero_ShowHintCondition: return HasForgottenGold();
        case ColBread_ShowHintCondition: return HasForgottenRewards();
        case UpWeapon_ShowHintCondition: return HasForgottenScrap();
        case FGOffTut_SummonClosedCondition: return HasHeroesToSpare();
        case FGOffTut_AugBeginMissionCondition: return IsFighting(MissionId::Augusta);
        // Fighting there is not enough, as the button that the hint points at must also be within
        // reach.
        case FGOffTut_AugPointExitMapCondition:
            return IsFighting(MissionId::Augusta) && FTUEui::CanBeTapped(*TutorialHints::instance()->mapButton);
        case RulesOld_StartCondition: return HasMissedTheRules();
        case RulesNew_StartCondition:
            // Excludes the old players' condition above, since the rules' line can't be at this
            // step and at its end at once.
            return IsLineAt(FtueType::RulesTutorial, FTUE_Step::brainstormNewRule) && IsDueFirstNuggets();
        case HardMode_OldUserStart_Condition: return MapManager::instance()->IsHardModeOpen() && MapIsFree();
        case GuildUnl_StartCondition: return GuildStateIs(GuildMembershipStateEnum::Empty) && MapIsFree();
        case GuildRul_StartTutorialCondition:
            // Doesn't ask for a free map, unlike the other two guild tutorials: the hint about the
            // rules points into a menu.
            return GuildStateIs(GuildMembershipStateEnum::Active) && !FTUEManager::instance()->IsGuiding();
        case GuildRds_StartTutorialCondition:
            // The icon has to exist and be visible, because PointAtRaidsIcon uses it untested.
            return GuildStateIs(GuildMembershipStateEnum::Active) && RaidsSideIcon::exists() &&
                   RaidsSideIcon::instance()->gameObject().activeInHierarchy() && MapIsFree();
        // Conditions that report an event, such as a hint's hiding, need no check. A new condition
        // that does need one must get a case, or it passes silently.
        default: return true;
    }
}
