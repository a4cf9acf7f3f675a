#pragma once

#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

// The scripted lines of the first-time flow, by the names that they are saved and reported under.
namespace FtueType {

inline constexpr std::string_view ShowMap = "ShowMap";
inline constexpr std::string_view FtueMission = "FtueMission";
inline constexpr std::string_view AbilityTutorial = "AbilityTutorial";
inline constexpr std::string_view HeroSummonTutorial = "HeroSummonTutorial";
inline constexpr std::string_view EventsTutorial = "EventsTutorial";
inline constexpr std::string_view RulesTutorial = "RulesTutorial";
inline constexpr std::string_view FightBossTutorial = "FightBossTutorial";
inline constexpr std::string_view BigSummonTutorial = "BigSummonTutorial";
inline constexpr std::string_view CruxTutorial = "CruxTutorial";

}  // namespace FtueType

// The steps of all lines. Within a line, a later step has a higher number.
// clang-format off
ENUM(FTUE_Step,
     showMap = 10, startFTUEMission = 20, endShowMapTutorial = 30,
     heroLevelUp = 50, skillUpgrade = 55, firstBreadcrumb = 58, collectScraps = 60, upgradeWeapon = 61,
     activateAdditionalHero = 67, bossKilled = 70, secondBreadcrumb = 75, collectWeapon = 80, equipWeapon = 81,
     setSpecialAbility = 86, useSpecialAbility = 87, endFTUE = 90,
     abilityTutorialInactive = 95, abilityTutorialActive = 96, abilityTutorialFinished = 97,
     openMissionScreen = 100, summonHero = 105, startMission = 110, endSummonTutorial = 120,
     activateEvents = 200, openEventsScreen = 205, pointToOtherEvents = 210, endEventsTutorial = 220,
     brainstormNewRule = 300, endRulesTutorial = 320,
     fightBossTutorialInactive = 500, fightBossButtonShown = 505, pressFightBossButton = 510,
     fightBossInfoShown = 520, endFightBossTutorial = 530,
     bigSummonHeroTutorialInactive = 600, bigSummonHero = 610, endBigSummonTutorial = 620,
     cruxSelectLeague = 710, cruxSelectTeam = 720, cruxAssignSkillPoints = 730, endCruxTutorial = 740);
// clang-format on

// The step that each line has reached.
using FtueProgress = OrderedMap<std::string, FTUE_Step>;
