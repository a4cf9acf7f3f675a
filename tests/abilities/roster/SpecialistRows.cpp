/*
 * Hands the expected measurements of heroes 69 to 84 to the shared table of ability rows while the
 * static member is initialised. Beside the usual damage, healing and buffs, two helpers here
 * describe cuts in health: one by how deep the cut goes, the other by how long it lasts.
 */
#include "AbilityRows.h"

// Heroes 69 to 84: healers and suppliers, strikes on the whole field, health cuts and sprees.
class SpecialistRows : AbilityRows {
    using enum ZombieDebuff;

    // The greatest loss is set against the full health of the first zombie, so the share is right
    // for a wave of equal zombies: 100 lost of 200 reads as 50.
    static Amount PercentOfHealthCut(float percent) {
        return Peak(
            "health cut", [] { return MostHealthLost() / wave()[0]->hp.ToFloat_Unsafe() * 100; }, percent);
    }
    // The hit of 1 that shows a cut is not given back.
    static Amount CutSeconds(float seconds) {
        // A threshold of 0 would count on after the cut has been given back, because the hit of 1
        // stays; 10 lies above that hit.
        return SecondsOf(
            "the health cut", [] { return MostHealthLost() > 10; }, seconds);
    }

    // The sums keep the parts in sight: sixteen rivets of 0.4 are 6.4 for the wave, three are 1.2
    // for one zombie, and twenty shots at 0.2 s with 0.5 s more are 4.5 s.
    static inline const bool added = Add({
        {"H_069_Tucson", {Healed(75)}},
        {"H_070_Sedona", {Healed(40)}},
        {"H_071_Regina",
         {Peak(
              "the special weapon's buff",
              [] {
                  // Asks for the total on the special weapon itself, where BuffValue in the other
                  // rows is given a hero.
                  return SkillsManager::GetTotalSkillValue(hero().specialWeapon.get(), AbilityId::WeaponDamage)
                      .ToFloat_Unsafe();
              },
              100),
          SecondsOf(
              "the use", [] { return hero().IsAbilityActive(); }, 8)}},
        {"H_072_Richmond",
         {BuffValue(AbilityId::WeaponCritChance, kCompanion, 35),
          BuffSeconds(AbilityId::WeaponCritChance, kCompanion, 8)}},
        {"H_073_London", {Damage(PrimaryDamage, 2 * 3)}},
        {"H_074_Madrid", {Damage(MeleeDamage, 5 * 1.2f), BuffValue(AbilityId::ZombieSpeed, kSelf, 4)}},
        // Sixteen rivets, shared out: no zombie of six gets more than three.
        {"H_075_Michigan",
         {FirstBlow(SpecialDamage, 0.4f), WaveDamage(SpecialDamage, 16 * 0.4f), Damage(SpecialDamage, 3 * 0.4f)}},
        {"H_076_Salem",
         {FirstBlow(PrimaryDamage, 4), Peak(
                                           "zombies bleeding", [] { return CountWith(Bleeding); }, 6)}},
        {"H_077_Waikiki", {Damage(MeleeDamage, 3 * 0.8f)}},
        {"H_078_Windsor", {DebuffSeconds(Swooning, 4.5f)}},
        {"H_079_Yellowstone", {PercentOfHealthCut(50), CutSeconds(4)}},
        {"H_080_Ventura",
         {BuffValue(AbilityId::WeaponDamage, kCompanion, 120), BuffSeconds(AbilityId::WeaponDamage, kCompanion, 5)}},
        // A magazine of twenty.
        {.heroId = "H_081_King",
         .amounts = {FirstBlow(PrimaryDamage, 1 + 3), BuffSeconds(AbilityId::WeaponDamage, kSelf, 20 * 0.2f + 0.5f)},
         .fires = true},
        // The flourish takes 0.6 s.
        {.heroId = "H_082_Miami",
         .amounts = {FirstBlow(PrimaryDamage, 3), BuffSeconds(AbilityId::WeaponDamage, kSelf, 7 - 0.6f)},
         .fires = true},
        {.heroId = "H_083_Medford", .amounts = {Damage(PrimaryDamage, 8)}, .firstInLine = {-2, 0, 14}},
        {"H_084_Love", {PercentOfHealthCut(50), CutSeconds(6)}},
    });
};
