#pragma once

#include <array>
#include <memory>
#include <string>

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

class ActivatedAbility;
class HeroData;
class HeroState;
class MeleeWeapon;
class RangedWeapon;
class TrinketInstance;
class Weapon;
class WorldSkeleton;
class Zombie;

// Pending(battle)
class Hero : public Component {
public:
    HeroState* currentState = nullptr;
    float radius = 2;
    float chanceToTauntZombies = 0;
    GVNumber GetCurrentDamage(Zombie* enemy) { return 1; }
    void Hit(GVNumber damage, Zombie* hitSource) { currentHealth -= damage; }
    HeroState* dieState = nullptr;
    HeroState* startState = nullptr;
    void InitializeFromHeroData() {}
    HeroState* winState = nullptr;
    bool IsDead() const { return currentHealth <= GVNumber::Zero; }
    GVNumber GetMaxHealth() const { return cachedMaxHealth; }
    float GetPercentHealth() const { return (currentHealth / cachedMaxHealth).ToFloat_Unsafe(); }
    void Heal(float percent, bool showEffect) {
        currentHealth = std::min(currentHealth + cachedMaxHealth * (percent / 100), cachedMaxHealth);
    }
    void InitializeHealth() { Heal(100, false); }
    void Revive() { InitializeHealth(); }
    void RestoreShield(float percent) {}
    float GetDieTimeRemaining() const { return 0; }
    void ChangeState(HeroState* newState) {}
    void ChangeToDefaultState() {}
    void FireSpecialAndReduceCooldown(float value) {}
    void RefreshWeapons() {}
    void RefreshTrinkets() {}
    List<std::string> GetHeroSquads() const { return {}; }
    Vec3 GetCombatMsgPosition() const { return transform().position(); }

    static inline Ref<Zombie> lastZombieToAttackHeroes;

    std::shared_ptr<HeroData> data;
    GVNumber currentHealth = 1;
    Ref<WorldSkeleton> skeleton;
    Ref<MeleeWeapon> meleeWeapon;
    Ref<RangedWeapon> rangedWeapon;
    Ref<Weapon> specialWeapon;
    Ref<Weapon> currentWeapon;
    Ref<ActivatedAbility> ability;
    std::array<std::shared_ptr<TrinketInstance>, 3> trinkets;
    HeroState* respawnState = nullptr;
    Ref<Zombie> currentTarget;
    DateTime dieTime;

private:
    GVNumber cachedMaxHealth = 1;
};
