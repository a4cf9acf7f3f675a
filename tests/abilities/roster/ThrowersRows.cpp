#include "AbilityRows.h"

// Heroes 101 to 117.
class ThrowersRows : AbilityRows {
    using enum ZombieDebuff;

    // How much more the special weapon deals, as it reckons that itself.
    static Amount SpecialWeaponGain(float times) {
        const auto damage = [] { return hero().specialWeapon->GetDamage(nullptr).ToFloat_Unsafe(); };
        return {"special weapon's gain", Amount::Reading::Peak, damage, times, SpecialDamage};
    }

    static inline const bool added = Add({
        {.heroId = "H_101_Tampa", .amounts = {TauntSeconds(3), SpecialWeaponGain(1)}, .secondsToSettle = 4},
        // A bomb reaches two zombies to either side, which in a line of six is four in all on average.
        {.heroId = "H_102_Roanoke", .amounts = {WaveDamage(PrimaryDamage, 5 * 4 * 4.5f)}, .uses = 3},
        // The first ball lands after 1 s, and another every 0.4 s until 4 s are up.
        {"H_103_Sarasota", {FirstBlow(PrimaryDamage, 3.5f), WaveDamage(PrimaryDamage, 8 * 3.5f)}},
        {"H_104_Oahu", {Damage(MeleeDamage, 3.5f), WaveDamage(MeleeDamage, 6 * 3.5f)}},
        {"H_105_Paris",
         {BuffValue(AbilityId::WeaponDamage, kCompanion, 100), BuffSeconds(AbilityId::WeaponDamage, kCompanion, 6)}},
        {"H_106_Reno", {Damage(PrimaryDamage, 5.5f), WaveDamage(PrimaryDamage, 6 * 5.5f)}},
        // Out and back, twice.
        {"H_107_Norfolk", {Damage(PrimaryDamage, 4 * 2), WaveDamage(PrimaryDamage, 6 * 4 * 2)}},
        // Stunned from about 0.5 s to the end of a use of 0.7 + 3 s.
        {"H_108_Nantucket", {Damage(PrimaryDamage, 4), DebuffSeconds(Stunned, 3.2f)}},
        {"H_109_NewOrleans", {Damage(SpecialDamage, 1.4f)}},
        {"H_110_Newport", {FirstBlow(PrimaryDamage, 4.5f), WaveDamage(PrimaryDamage, 5 * 4.5f)}},
        {"H_111_Malibu", {DebuffSeconds(Stunned, 4)}},
        // Four zaps begin within the wall's 5 s.
        {"H_113_Menlo", {DebuffSeconds(Zapped, 4 * 1.5f), FirstBlow(PrimaryDamage, 0.25f)}},
        {"H_114_Kinshasa", {Damage(PrimaryDamage, 5.5f)}},
        {"H_115_Tombstone", {Damage(MeleeDamage, 6.5f)}},
        {"H_116_Stanford", {Damage(PrimaryDamage, 5.5f), WaveDamage(PrimaryDamage, 6 * 5.5f)}},
        {"H_117_Montana", {Damage(PrimaryDamage, 6), WaveDamage(PrimaryDamage, 6 * 6)}},
    });
};
