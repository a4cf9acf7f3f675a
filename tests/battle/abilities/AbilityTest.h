#pragma once

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/HeroTest.h"

// A hero with their own talents and a companion, who hold their fire in front of zombies that stand still.
class AbilityTest : public HeroTest {
protected:
    static constexpr char kHarvard[] = "H_016_Harvard";

    void StartWith(const std::string& heroId) {
        StartBattle({heroId, heroId == kHouston ? kBillings : kHouston});
        HoldFire();
    }
    static void HoldFire() {
        for (Zombie* zombie : wave()) Hold(*zombie, {200, 0, 0});
        for (Hero* member : Party()) member->attackAllowed = false;
        RunFor(2);
    }
    // Puts the wave in a row in front of the party.
    static void LineUp() {
        float x = 0;
        for (Zombie* zombie : wave()) Hold(*zombie, {std::fmod(x += 3, 18.0f), 0, 0});
        RunFor(0.1);
    }

    // A new wave, out of play, in the bodies of the old one.
    static void Respawn() {
        battle().ResetZombies();
        battle().SpawnWave(WaveType::Standard);
        for (Zombie* zombie : wave()) Root(Hold(*zombie, {200, 0, 0}));
    }

    static void UseFor(float seconds) {
        ability().status = AbilityStatus::READY;
        ability().Use();
        RunFor(seconds);
    }
    // Learns the talent, and gives it for the test to set its numbers.
    static SkillTreeNode& Talent(AbilityId id) {
        SkillTreeNode& node = *ability().GetNode(id);
        node.currentLevel = 1;
        return node;
    }

    static ActivatedAbility& ability() { return *hero().ability; }
    static SkillTreeNode& abilityNode() { return *ability().GetNode(AbilityId::HeroAbility); }
    static const List<Ref<Zombie>>& wave() { return battle().activeZombies; }
    static float Total(AbilityId mechanic, int slot = 0) {
        return SkillsManager::GetTotalSkillValue(&hero(slot), mechanic).ToFloat_Unsafe();
    }
    static int CountWith(ZombieDebuff debuff) {
        return static_cast<int>(
            std::ranges::count_if(wave(), [=](Zombie* zombie) { return zombie->HasEffect(debuff); }));
    }
    // The health that it has lost, in hits of the hero's weapon.
    static float Blows(const Zombie& zombie, AbilityDamageType weapon = AbilityDamageType::PrimaryDamage) {
        return ((zombie.hp - zombie.currentHp) / SkillUtils::WeaponFor(hero(), weapon)->GetDamage(nullptr))
            .ToFloat_Unsafe();
    }
    static int CountHurt() {
        return static_cast<int>(
            std::ranges::count_if(wave(), [](Zombie* zombie) { return zombie->currentHp < zombie->hp; }));
    }
};
