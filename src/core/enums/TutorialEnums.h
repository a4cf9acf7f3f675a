/*
 * Names the tutorials and the states, conditions and actions they are made of. A tutorial's number
 * runs through the values: its states start at 4096 times that number and its conditions at 256
 * times, so a value tells which tutorial it belongs to. None and Finished stand outside this
 * scheme, and Finished is the largest value that 16 bits hold.
 */
#pragma once

#include "engine/base/Enum.h"

// The place in this list is the tutorial's number, so a new name belongs at the end.
// Hard_Mode_Tutorial is number 8: its states start at 8 * 4096 = 32768 and its conditions at 8 *
// 256 = 2048.
ENUM(TutorialName, None, Upgrade_Hero, Collect_Breadcrumb, Upgrade_Weapon, Full_Guidance_Offline_Tutorial,
     Early_Guidance_Offline_Tutorial, Rules_for_Old_Users_Tutorial, Rules_for_New_Users_Tutorial, Hard_Mode_Tutorial,
     Guild_Unlocked_Tutorial, Guild_Rules_Tutorial, Guild_Raids_Tutorial);

// A state is 4096 times its tutorial's number plus a multiple of 256, and a condition is below 4096, so that
// TutorialSchema can pack a pair into one index. Both are saved: never change a value.
// clang-format off
ENUM(TutorialState, None,
     UpgrHero_Waiting = 4096, UpgrHero_HintShown = 4352,
     ColBread_Waiting = 8192, ColBread_HintShown = 8448,
     UpWeapon_Waiting = 12288, UpWeapon_HeroShown = 12544, UpWeapon_SlotShown = 12800, UpWeapon_ButtonShown = 13056,
     FGOffTut_Waiting = 16384, FGOffTut_AugustaShown = 16640, FGOffTut_AugustaKnown = 16896,
     FGOffTut_Fighting = 17152, FGOffTut_ExitShown = 17408, FGOffTut_ProgressShown = 17664,
     EGuidTut_Waiting = 20480, EGuidTut_HintShown = 20736,
     RulesOld_Waiting = 24576,
     RulesNew_Waiting = 28672,
     HardMode_Waiting = 32768, HardMode_BurlingtonShown = 33024, HardMode_HeroesShown = 33280,
     HardMode_RewardsShown = 33536,
     GuildUnl_Waiting = 36864, GuildUnl_TabShown = 37120, GuildUnl_TabKnown = 37376, GuildUnl_ListShown = 37632,
     GuildRul_Waiting = 40960, GuildRul_TabShown = 41216,
     GuildRds_Waiting = 45056, GuildRds_IconShown = 45312,
     Finished = 65535);

// An entry without a value is one more than the entry before it, so UpgrHero_HideHintCondition is
// 257. A new condition goes after the last of its tutorial, since one put in between would shift
// its unnumbered followers. The explicit 771 and 1030 keep their places after the unused 770 and
// 1027 to 1029.
ENUM(TutorialCondition, None,
     UpgrHero_ShowHintCondition = 256, UpgrHero_HideHintCondition,
     ColBread_ShowHintCondition = 512, ColBread_HideHintCondition, ColBread_OpenedCondition,
     UpWeapon_ShowHintCondition = 768, UpWeapon_HideHintCondition,
     UpWeapon_ShowHeroMenuCondition = 771, UpWeapon_ShowWeaponMenuCondition,
     FGOffTut_HideHintCondition = 1024, FGOffTut_SummonClosedCondition, FGOffTut_ShowMapCondition,
     FGOffTut_AugBeginMissionCondition = 1030, FGOffTut_AugPointExitMapCondition,
     EGuidTut_BeginBostonCondition = 1280, EGuidTut_HideHintCondition,
     RulesOld_StartCondition = 1536,
     RulesNew_StartCondition = 1792,
     HardMode_Start_Condition = 2048, HardMode_Next_Condition, HardMode_HideHint_Condition,
     HardMode_OldUserStart_Condition,
     GuildUnl_StartCondition = 2304, GuildUnl_HideHintCondition, GuildUnl_GuildsMenuOpenCondition,
     GuildRul_StartTutorialCondition = 2560, GuildRul_HideHintCondition,
     GuildRds_StartTutorialCondition = 2816, GuildRds_HideHintCondition, GuildRds_NextCondition);

// Unlike the states and conditions, these have no fixed numbers: HideHintAction is 1, and an entry
// put in the middle moves all that follow.
ENUM(TutorialAction, None, HideHintAction,
     UpgrHero_ShowHintAction,
     ColBread_ShowHintAction,
     UpWeapon_PointHeroAction, UpWeapon_PointSlotAction, UpWeapon_PointButtonAction,
     FGOffTut_PointAugustaAction, FGOffTut_PointExitAction, FGOffTut_ShowProgressAction,
     EGuidTut_ShowHintAction,
     Rules_GiveNuggetsAction,
     HardMode_PointBurlingtonAction, HardMode_PointHeroesAction, HardMode_PointRewardsAction,
     HardMode_FinishTutorialAction,
     GuildUnl_PointTabAction, GuildUnl_ExplainListAction,
     GuildRul_PointTabAction,
     GuildRds_PointIconAction, GuildRds_OpenGuideAction);
// clang-format on
