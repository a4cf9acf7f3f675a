/*
 * Hands the expected measurements of heroes 112 and 118 to 132 to the shared table of ability
 * rows. A row pairs a hero's id with the amounts to measure during a use, and may add settings by
 * name, such as the seconds to settle. The rows go in through Add while the static member is
 * initialised, so the class needs no object and no caller.
 */
#include "AbilityRows.h"

// The holiday costumes, the burger kart, the ballpark, and three who call on the sky.
class HolidayAndBallparkRows : AbilityRows {
    using enum ZombieDebuff;

    // The bool turns into 1 or 0, a reading that SecondsOf can time for as long as the use runs.
    static float ActiveSeconds() { return hero().IsAbilityActive(); }

    // The sums show how a figure comes about: 6 * 3 is 3 to each zombie of a wave of six, 18 in
    // all, and 1.5 + 5 * 0.7 is one hit and five ticks, 5 in all.
    static inline const bool added = Add({
        {"H_112_BKS_Shreve", {Damage(MeleeDamage, 6)}},
        {"H_118_OHare", {Damage(PrimaryDamage, 3), WaveDamage(PrimaryDamage, 6 * 3), DebuffSeconds(Stunned, 2.5f)}},
        // The least critical hit, and five ticks.
        {.heroId = "H_119_Roswell", .amounts = {Damage(PrimaryDamage, 1.5f + 5 * 0.7f)}, .secondsToSettle = 7},
        {"H_120_Sacramento", {Damage(PrimaryDamage, 7)}},
        {"H_121_Louisville", {Damage(MeleeDamage, 6.5f)}},
        {"H_122_Orlando", {Damage(MeleeDamage, 4.5f)}},
        // He is of the squad himself.
        {"H_123_BKS_Spokane", {Damage(PrimaryDamage, 2 * 2), DebuffSeconds(Slowed, 3)}},
        {"H_124_Santa", {FirstBlow(PrimaryDamage, 2.5f), DebuffSeconds(Frozen, 3)}},
        {"H_125_MrsClaus", {DebuffSeconds(Frozen, 3.5f)}},
        {"H_126_Krampus", {Damage(MeleeDamage, 3)}},
        {"H_127_SnowTrooper",
         {WaveDamage(PrimaryDamage, 1), BuffValue(AbilityId::WeaponCritChance, kSelf, 55),
          BuffSeconds(AbilityId::WeaponCritChance, kSelf, 0.75f)}},
        {"H_128_SantaClaus", {FirstBlow(PrimaryDamage, 2.2f), SecondsOf("flight", ActiveSeconds, 4 + 1)}},
        // Three ranks of three.
        {.heroId = "H_129_NorthPole",
         .amounts = {FirstBlow(PrimaryDamage, 2.6f), SecondsOf("parade", ActiveSeconds, 3 * 0.7f + 5)},
         .secondsToSettle = 6},
        {"H_130_TomTurkey",
         {BuffValue(AbilityId::WeaponDamage, kCompanion, 50), BuffSeconds(AbilityId::WeaponDamage, kCompanion, 8.5f)}},
        {"H_131_PilgrimShreve", {DebuffSeconds(Confused, 4.5f)}},
        {"H_132_PilgrimTopeka", {Damage(MeleeDamage, 5), DebuffSeconds(Slowed, 3)}},
    });
};
