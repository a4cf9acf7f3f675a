#pragma once

#include "engine/base/Math.h"

class Ragdoll;

// The ways in which a killing blow throws a body. Each lets the ragdoll fall limp and pushes its limbs. `position` and
// `dir` are the blow's, in the world's x and y.
namespace ZombieRagdollSetup {

using Recipe = void (*)(Ragdoll& ragdoll, Vec2 position, Vec2 dir);

void Cut_Head(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Light_Impact(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Heavy_Impact(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Headshot(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Bash(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Pulverize(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Explosion(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Heavy_Smash(Ragdoll& ragdoll, Vec2 position, Vec2 dir);
void Ground_Shockwave(Ragdoll& ragdoll, Vec2 position, Vec2 dir);

}  // namespace ZombieRagdollSetup
