#pragma once

#include "battle/zombies/EnemyType.h"
#include "battle/zombies/ZombieDebuff.h"
#include "battle/zombies/ZombieTypes.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class NavAgent;
class WalkZombieState;

class Hero;

// Pending(battle)
class Zombie : public Component {
public:
    Ref<NavAgent> agent;
    WalkZombieState* walk = nullptr;
    float radius = 2;
    bool isInHorde = false;
    GVNumber zombieDamage;
    GVNumber currentHp;
    GVNumber hp;
    ZombieTypes Type = {};
    Vec3 GetCombatFeedbackTextPosition(int debuffIdx) const { return {}; }
    void ChangeState(WalkZombieState& state) {}
    void RemoveRagdoll() {}
    void ResetZombie() {}
    void Heal() {}
    bool IsOnScreen() const { return true; }
    bool IsDead() const { return false; }
    bool isBoss = false;
    bool IsOfType(EnemyType type) const {
        const auto debuff = TryParseEnum<ZombieDebuff>(EnumName(type));
        return type == EnemyType::All || (debuff && HasEffect(*debuff));
    }
    bool HasEffect(ZombieDebuff debuff) const { return debuffs.Contains(debuff); }
    void ApplyDebuffStates(ZombieDebuff debuff, float parameter, Hero* sourceHero, int debuffIdx) {
        debuffs.push_back(debuff);
    }
    void Taunt(Ref<Hero> hero) { target = hero; }

    Ref<Hero> target;

private:
    List<ZombieDebuff> debuffs;
};
