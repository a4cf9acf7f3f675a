/*
 * Keeps lists of zombies for abilities that hit them in turn or carry them along. ZombieTurns
 * remembers who has had a turn, and ImpaledZombies moves its members by warping their agents,
 * after dropping the entries that are null or inactive.
 */
#include "battle/abilities/ZombieLists.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/zombies/Zombie.h"
#include "engine/physics/NavAgent.h"

Zombie* ZombieTurns::TakeNext(const List<Ref<Zombie>>& zombies) {
    for (Zombie* zombie : zombies) {
        if (hitZombies.Contains(zombie)) continue;
        hitZombies.push_back(zombie);
        return zombie;
    }
    return nullptr;
}

void ZombieTurns::ForgetDead() {
    hitZombies.RemoveIf([](const Zombie* zombie) { return !zombie || zombie->IsDead(); });
}

void ZombieTurns::StartOverAt(int zombieCount) {
    // The dead go first, or they would count towards the round: with three zombies asked for, two
    // living and one dead would end it early.
    ForgetDead();
    if (hitZombies.count() >= zombieCount) Clear();
}

void ImpaledZombies::Add(Zombie& zombie) {
    if (!Contains(zombie)) zombies.push_back(&zombie);
}

bool ImpaledZombies::Contains(const Zombie& zombie) const {
    return std::ranges::any_of(zombies, [&](const Zombie* impaled) { return impaled == &zombie; });
}

void ImpaledZombies::LineUp(const ActivatedAbility& ability, Vec3 start, Vec3 direction, int most) {
    DropPooled();
    for (int place = 0; place < std::min(zombies.count(), most); ++place) {
        Zombie& zombie = *zombies[place];
        // Spacing is the zombie's own diameter times its place: with radius 2, they stand at 0, 4
        // and 8. Those beyond the limit stay where they are.
        zombie.agent->Warp(start + direction * (zombie.radius * 2 * static_cast<float>(place)));
        // One that is stunned already keeps the stun it has.
        if (!zombie.HasEffect(ZombieDebuff::Stunned))
            zombie.ApplyDebuffStates(ZombieDebuff::Stunned, ability.GetActiveTimeLeft(), &ability.hero(), 0);
    }
}

void ImpaledZombies::DragTo(float x) {
    DropPooled();
    for (const Zombie* zombie : zombies) {
        const Vec3 position = zombie->transform().position();
        zombie->agent->Warp({x, position.y, position.z});
    }
}

void ImpaledZombies::DropPooled() {
    zombies.RemoveIf([](const Zombie* zombie) { return !zombie || !zombie->gameObject().activeInHierarchy(); });
}
