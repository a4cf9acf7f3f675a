/*
 * Hands the expected measurements of the story's heroes, numbers 1 to 39 and 93, to the shared
 * table of ability rows. A row holds a hero's id and a list of amounts: damage of one type to a
 * zombie or to the wave, healing, or the size and length of a buff, debuff or taunt. A row that
 * needs more than that, such as weapons that fire or a longer time to settle, sets it by name.
 * Nothing is fought here; Add takes the rows while the static member is initialised, so the class
 * needs no object.
 */
#include "AbilityRows.h"

// The heroes whom the story recruits. A taunt that waits for an event of its animation is shorter by that wait.
class StoryCastRows : AbilityRows {
    using enum ZombieDebuff;

    // Each figure is written as the sum it comes from, so that a change of balance can be
    // followed. A taunt of 5 s that waits 0.45 s for its event is expected to last 4.55 s. Sixteen
    // zombies at 4 are 64 for the wave: at one every 0.3 s and a frame, the sixteenth falls at
    // about 4.75 s, just inside the 5 s. The mower's 0.7 s at 60 frames are 42 hits of 0.16, or
    // 6.72. That figure and the krakens' 9.6 rest on rough timing, so they are given more room
    // through Within.
    static inline const bool added = Add({
        {"H_018_Billings", {Damage(MeleeDamage, 1), TauntSeconds(5 - 0.45f)}},
        {"H_014_Houston", {Damage(PrimaryDamage, 5)}},
        {"H_001_Spokane", {FirstBlow(SpecialDamage, 1)}},
        {"H_002_Shreveport", {Damage(MeleeDamage, 1.5f), TauntSeconds(6 - 0.45f)}},
        {"H_003_Topeka", {WaveDamage(PrimaryDamage, 1 + 20), BuffSeconds(AbilityId::WeaponDamage, kSelf, 1.5f)}},
        {"H_017_Charlotte", {Healed(75)}},
        {"H_093_Arlington", {Damage(PrimaryDamage, 5 * 2)}},
        {"H_004_Baltimore",
         {BuffValue(AbilityId::WeaponCritChance, kCompanion, 25),
          BuffSeconds(AbilityId::WeaponCritChance, kCompanion, 8)}},
        {"H_005_Barry", {BuffValue(AbilityId::ZombieSpeed, kSelf, -20), BuffSeconds(AbilityId::ZombieSpeed, kSelf, 6)}},
        {"H_006_Catalina", {DebuffSeconds(Sleeping, 4)}},
        {"H_007_Cheyenne", {Damage(PrimaryDamage, 7)}},
        {"H_008_Cleveland", {Pushed(20), Peak("health lost", MostHealthLost, 1)}},
        {"H_009_Detroit", {DebuffSeconds(Headbanging, 4 - 0.1f)}, 3},
        {"H_010_Bangor", {Damage(PrimaryDamage, 8)}},
        {"H_011_Edison", {DebuffSeconds(Zapped, 4), FirstBlow(PrimaryDamage, 0.25f)}},
        {"H_012_ElPaso",
         {BuffValue(AbilityId::WeaponAttackSpeed, kCompanion, 50),
          BuffSeconds(AbilityId::WeaponAttackSpeed, kCompanion, 7)}},
        {.heroId = "H_013_Fargo", .amounts = {FirstBlow(PrimaryDamage, 2)}, .fires = true},
        {"H_015_Florence",
         {BuffValue(AbilityId::WeaponDamage, kCompanion, 60), BuffSeconds(AbilityId::WeaponDamage, kCompanion, 8)}},
        {"H_016_Harvard",
         {DebuffSeconds(Stunned, 4 - 0.2f), BuffValue(AbilityId::WeaponDamage, kCompanion, 30),
          BuffValue(AbilityId::WeaponDamage, kSelf, 30 + 20)}},
        {"H_020_Flushing", {FirstBlow(SpecialDamage, 1.5f)}},
        {"H_021_Folsom", {DebuffSeconds(Holdup, 4)}},
        // A zombie every 0.3 s and a frame, for 5 s.
        {"H_022_Frederick", {FirstBlow(PrimaryDamage, 4), WaveDamage(PrimaryDamage, 16 * 4)}},
        // The nearest zombie is behind the mower's front for about 0.7 s.
        {"H_023_Geneva", {Damage(SpecialDamage, 0.7f * 60 * 0.16f).Within(0.15f)}},
        // The first shot comes after 0.2 s.
        {.heroId = "H_024_Fremont",
         .amounts = {FirstBlow(PrimaryDamage, 1.5f), WaveDamage(PrimaryDamage, 24 * 1.5f)},
         .fires = true},
        {"H_025_GreenBay", {Damage(MeleeDamage, 3)}},
        {"H_026_Greenwich", {Damage(MeleeDamage, 3 * 2.5f)}},
        {"H_027_Atlanta", {FirstBlow(MeleeDamage, 1)}},
        {"H_028_Hanford", {DebuffSeconds(Confused, 4)}},
        {"H_029_Henderson", {FirstBlow(PrimaryDamage, 1.5f)}},
        {"H_030_Hidalgo", {Damage(PrimaryDamage, 7)}},
        {.heroId = "H_031_Indiana",
         .amounts = {TauntSeconds(5), BuffValue(AbilityId::WeaponDamage, kSelf, 100), Damage(PrimaryDamage, 1)},
         .tauntedWalk = true,
         .secondsToSettle = 6},
        {"H_032_Indianapolis", {Damage(PrimaryDamage, 3 * 3)}},
        {"H_033_Yuma", {DebuffSeconds(Sleeping, 3.5f)}},
        // Four krakens at speeds of their own, of which each has time for about three blows.
        {"H_034_Bermuda", {FirstBlow(PrimaryDamage, 0.8f), Damage(PrimaryDamage, 4 * 3 * 0.8f).Within(0.15f)}, 4},
        {"H_019_Franklin", {Damage(PrimaryDamage, 8)}},
        {"H_035_Princeton",
         {BuffValue(AbilityId::WeaponDamage, kCompanion, 100), BuffSeconds(AbilityId::WeaponDamage, kCompanion, 6)}},
        {"H_036_Cody", {TauntSeconds(7)}},
        {"H_037_Phoenix", {TauntSeconds(5)}},
        {.heroId = "H_038_Kensington",
         .amounts = {Peak(
                         "a zombie thrown out", [] { return CountWith(Knocked_Back) > 0; }, 1),
                     SecondsOf(
                         "the use", [] { return hero().IsAbilityActive(); }, 6)},
         .tauntedWalk = true},
        {"H_039_Laguna", {Damage(MeleeDamage, 3), TauntSeconds(3 - 0.33f)}},
    });
};
