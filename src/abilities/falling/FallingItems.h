#pragma once

#include <string>

#include "battle/abilities/ActivatedAbility.h"
#include "core/enums/ZombieDebuff.h"

// What the abilities that drop things on the field share. The things are pooled, and each has an animator in it.
namespace FallingItems {

constexpr float kAnimationSpeed = 0.3f;

// Plays the item's clip at the point, scrolls it with the scenery, and puts it away after that many seconds.
void Show(ActivatedAbility& ability, GameObject& item, const std::string& animName, Vec3 point, float seconds,
          float animSpeed = kAnimationSpeed);
// Hits the zombies around the point and throws them away from it. Returns those that were hit.
List<Ref<Zombie>> Crush(Hero& hero, GVNumber damage, Vec3 point, float radius);
// Where one of the strongest zombies stands; on an empty field, anywhere.
Vec3 Aim();
// A z close to the hero's, or to the middle of the road without one.
float NearRowOf(const Hero* hero);
// The irregular pause between two items, in seconds.
float Pause();
// While the squad walks on, an item would hit nothing, and the road would carry it under the heroes' feet.
bool CanFall();

// One roll for each item decides for all the zombies that it hits.
struct ImpactDebuff {
    ZombieDebuff debuff{};
    float parameter = 0;
    // In percent.
    float chance = 0;
};

struct Item {
    // Each drop picks one.
    List<Ref<GameObject>> templates;
    std::string animName;
    Ref<GameObject> impactParticles;
    std::string impactSound;
};

// A big item, and a second later the small ones, each aimed anew. Whatever is in the air lands, however the use ends.
struct Shower {
    Item big;
    Item small;
    float radius = 0;
    List<ImpactDebuff> debuffs;
};

// The ability node gives the big item's damage, and the second enhancement the number and damage of the small ones.
Routine StartPiano(ActivatedAbility& ability, Shower shower);
// Every item deals that percentage of the base damage. They fall while the ability is active and `goesOn` is set.
Routine StartRaining(ActivatedAbility& ability, Shower shower, float percent, const bool& goesOn);

}  // namespace FallingItems
