#include "AbilityRows.h"

// Heroes 40 to 53.
class VolunteersRows : AbilityRows {
    using enum ZombieDebuff;

    static inline const bool added = Add({
        // A shot every 0.3 s, for 6 s.
        {"H_040_Bensonhurst", {FirstBlow(PrimaryDamage, 3), WaveDamage(PrimaryDamage, 20 * 3)}},
        // Rounds of six strikes 0.39 s apart and a pause of 0.6 s: in 6 s, two rounds and the first strike of a third.
        {"H_041_SantaFe", {FirstBlow(PrimaryDamage, 4.5f), WaveDamage(PrimaryDamage, 13 * 4.5f)}},
        {"H_042_Bowman", {FirstBlow(PrimaryDamage, 14)}},
        {"H_043_Worcester", {FirstBlow(PrimaryDamage, 1 + 17), BuffSeconds(AbilityId::WeaponDamage, kSelf, 1.2f)}},
        {.heroId = "H_044_Colorado", .amounts = {FirstBlow(PrimaryDamage, 1.2f)}, .secondsToSettle = 5},
        {"H_045_Socorro", {Damage(PrimaryDamage, 9)}},
        {"H_046_Burbank",
         {Damage(PrimaryDamage, 2.5f), Peak(
                                           "blinded", [] { return CountWith(Blinded); }, 6)}},
        // A fright ends early off the screen, so its length depends on how fast each runs.
        {"H_047_Cornelius",
         {Peak(
             "frightened", [] { return CountWith(Scared); }, 6)}},
        {"H_048_Irvine", {Damage(MeleeDamage, 3)}},
        // On an empty field the mines lie for 15 s once they are armed.
        {.heroId = "H_049_Omaha", .amounts = {Damage(PrimaryDamage, 2 * 3.5f)}, .secondsToSettle = 19},
        {"H_050_Brunswick", {Damage(PrimaryDamage, 7)}},
        {.heroId = "H_051_Oregon",
         .amounts = {TauntSeconds(5), Damage(PrimaryDamage, 4)},
         .tauntedWalk = true,
         .secondsToSettle = 7},
        // Once as it passes, and once as it bursts.
        {"H_052_Alexandria", {FirstBlow(PrimaryDamage, 4), Damage(PrimaryDamage, 2 * 4)}},
        {"H_053_WestPoint",
         {BuffValue(AbilityId::WeaponDamage, kCompanion, 35), BuffSeconds(AbilityId::WeaponDamage, kCompanion, 10)}},
    });
};
