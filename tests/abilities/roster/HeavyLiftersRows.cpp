#include "AbilityRows.h"

// Heroes 85 to 100.
class HeavyLiftersRows : AbilityRows {
    using enum ZombieDebuff;

    // The last item of a shower is put away 4.6 s after it appears.
    static constexpr float kLastItemGone = 6;

    static inline const bool added = Add({
        {.heroId = "H_085_Cynthia", .amounts = {Damage(PrimaryDamage, 7)}, .secondsToSettle = kLastItemGone},
        {"H_086_Vegas",
         {BuffValue(AbilityId::HeroDodge, kCompanion, 30), BuffValue(AbilityId::WeaponCritChance, kCompanion, 30),
          BuffSeconds(AbilityId::HeroDodge, kSelf, 9)}},
        {"H_087_Savannah",
         {BuffValue(AbilityId::WeaponDamage, kCompanion, 40), BuffSeconds(AbilityId::WeaponDamage, kCompanion, 8)}},
        {"H_088_Tortuga", {Damage(MeleeDamage, 5.5f), WaveDamage(MeleeDamage, 6 * 5.5f)}},
        {.heroId = "H_089_Kennedy",
         .amounts = {FirstBlow(PrimaryDamage, 4), Damage(PrimaryDamage, 2 * 4), DebuffSeconds(Confused, 3)},
         .secondsToSettle = 4},
        {"H_090_LaGuardia", {FirstBlow(PrimaryDamage, 0.6f)}},
        {"H_091_Kunlun", {Damage(PrimaryDamage, 6), WaveDamage(PrimaryDamage, 6 * 6)}},
        // Two passes, each with a window of 0.6 s for bombs 0.17 s apart.
        {"H_092_Kansas", {FirstBlow(PrimaryDamage, 1.3f), Damage(PrimaryDamage, 2 * 4 * 1.3f)}},
        {"H_094_SanQuentin", {Damage(PrimaryDamage, 7), WaveDamage(PrimaryDamage, 6 * 7)}},
        // The blocks scatter a wave, so they are counted on a lone zombie, in HeavyLiftersTest.cpp.
        {.heroId = "H_095_Yukon", .amounts = {FirstBlow(PrimaryDamage, 1.1f)}, .secondsToSettle = kLastItemGone},
        {.heroId = "H_096_Newark", .amounts = {Damage(PrimaryDamage, 5)}, .secondsToSettle = kLastItemGone},
        // Bites at 0, 1, 2 and 3 s.
        {"H_097_StPatrick", {Damage(MeleeDamage, 4 * 1.7f)}},
        {.heroId = "H_098_LepSpokane", .amounts = {FirstBlow(PrimaryDamage, 1)}, .secondsToSettle = kLastItemGone},
        {"H_099_Moscow", {FirstBlow(SpecialDamage, 0.16f)}},
        // Each of two kicks hits the strongest twice, and after the first that is another one.
        {"H_100_Oakland", {Damage(MeleeDamage, 3 * 2.2f), WaveDamage(MeleeDamage, 2 * 7 * 2.2f)}},
    });
};
