#pragma once

#include "battle/zombies/EnemyType.h"
#include "battle/zombies/ZombieDebuff.h"
#include "engine/scene/Component.h"

class Hero;

// Pending(battle)
class Zombie : public Component {
public:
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
