/*
 * Times how the total of one stat is worked out, once for a weapon and once for a hero. Both
 * benchmarks create a LateGame first, because FieldAFullParty() needs its managers, and then ask
 * for the same value over and over.
 */
#include "Allocations.h"
#include "LateGame.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"

namespace {

// Four heroes with every talent and three trinkets each, and every rule at its highest level.
Hero& FieldAFullParty() {
    for (const auto& [id, rule] : RulesManager::instance()->rules) {
        rule->currentLevel = rule->maxLevel;
        rule->isUnlocked = true;
    }
    auto& party = HeroesManager::instance()->heroesInMission;
    for (const char* id : {"H_018_Billings", "H_014_Houston", "H_003_Topeka", "H_015_Florence"}) {
        const Ref<Hero> hero = HeroesManager::CreateHero(id, nullptr);
        // It stands still.
        hero->SetEnabled(false);
        // Taken by reference, so that the levels change in the hero's own tree.
        for (SkillTreeNode& node : hero->data->skillTree().skills) node.currentLevel = node.maxLevel;
        // The format pads the 8 to two digits, so slot 0 gets T_1_L_08 and slot 2 gets T_3_L_08.
        for (int slot = 0; slot < 3; ++slot)
            hero->trinkets[slot] =
                TrinketsManager::CreateNewTrinket(Format("T_{0}_L_{1:00}", slot + 1, 8))->shared_from_this();
        // Comes after the talents and trinkets, so that the loadout is refreshed with them in
        // place.
        WeaponsManager::instance()->RefreshGameplayLoadout(*hero);
        party.push_back(hero);
    }
    // This is H_003_Topeka, provided that the party was empty before. The reference stays good
    // because the party holds the hero.
    return *party[2];
}

// Weapon damage has the most sources of all mechanics.
void TotalWeaponDamageOfAFullParty(benchmark::State& state) {
    const LateGame game;
    const Weapon* weapon = FieldAFullParty().rangedWeapon;
    MeasureWarm(state,
                [&] { benchmark::DoNotOptimize(SkillsManager::GetTotalSkillValue(weapon, AbilityId::WeaponDamage)); });
}
BENCHMARK(TotalWeaponDamageOfAFullParty);

void TotalDodgeOfAFullParty(benchmark::State& state) {
    const LateGame game;
    const Hero* hero = &FieldAFullParty();
    MeasureWarm(state,
                [&] { benchmark::DoNotOptimize(SkillsManager::GetTotalSkillValue(hero, AbilityId::HeroDodge)); });
}
BENCHMARK(TotalDodgeOfAFullParty);

}  // namespace
