#pragma once

#include "core/enums/EnemyType.h"
#include "engine/scene/Object.h"

class Hero;
class HeroData;
class Weapon;
class Zombie;

// Whom a stat query is about: nobody, a battle hero, a battle weapon (and so its holder), or a roster record, which
// only rules tell apart.
struct StatTarget {
    StatTarget() = default;
    StatTarget(std::nullptr_t) {}
    StatTarget(const Hero* hero) : hero(hero) {}
    StatTarget(const Weapon* weapon);
    StatTarget(const HeroData* record) : record(record) {}
    template <class T>
    StatTarget(const Ref<T>& target) : StatTarget(target.get()) {}

    const Hero* hero = nullptr;
    const Weapon* weapon = nullptr;
    const HeroData* record = nullptr;
};

// Whom a stat query is against: nobody, a zombie (which is of several types at once), or exactly one enemy type.
class StatEnemy {
public:
    StatEnemy() = default;
    StatEnemy(std::nullptr_t) {}
    StatEnemy(const Zombie* zombie) : zombie(zombie) {}
    template <class T>
    StatEnemy(const Ref<T>& zombie) : zombie(zombie.get()) {}
    StatEnemy(EnemyType type) : type(type), exact(true) {}

    bool isExactType() const { return exact; }
    bool Passes(EnemyType filter) const { return filter == type || (zombie && ZombieIs(filter)); }

private:
    bool ZombieIs(EnemyType filter) const;

    const Zombie* zombie = nullptr;
    EnemyType type = EnemyType::All;
    bool exact = false;
};
