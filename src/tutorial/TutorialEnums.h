#pragma once

#include "engine/base/Enum.h"

ENUM(TutorialName, None, Upgrade_Hero, Collect_Breadcrumb, Upgrade_Weapon, Full_Guidance_Offline_Tutorial,
     Early_Guidance_Offline_Tutorial, Rules_for_Old_Users_Tutorial, Rules_for_New_Users_Tutorial, Hard_Mode_Tutorial,
     Guild_Unlocked_Tutorial, Guild_Rules_Tutorial, Guild_Raids_Tutorial);

// Pending(tutorial): the states, conditions and actions of each tutorial.
ENUM(TutorialState, None, Finished = 65535);
ENUM(TutorialCondition, None, UpgrHero_ShowHintCondition = 256, UpgrHero_HideHintCondition,
     ColBread_ShowHintCondition = 512, ColBread_HideHintCondition, UpWeapon_ShowHintCondition = 768,
     UpWeapon_HideHintCondition, UpWeapon_ShowHeroMenuCondition = 771, UpWeapon_ShowWeaponMenuCondition,
     FGOffTut_SummonClosedCondition = 1025, FGOffTut_ShowMapCondition, FGOffTut_AugBeginMissionCondition = 1030,
     FGOffTut_AugPointExitMapCondition, EGuidTut_BeginBostonCondition = 1280, HardMode_OldUserStart_Condition = 2051,
     GuildUnl_GuildsMenuOpenCondition = 2306, GuildRul_StartTutorialCondition = 2560,
     GuildRds_StartTutorialCondition = 2816);
ENUM(TutorialAction, None);
