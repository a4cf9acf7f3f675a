#pragma once

#include "engine/base/Enum.h"

// How a shot finds its victims: a flying bullet, a rectangle ahead, a disc ahead (melee only), or an instant hit.
ENUM(WeaponDamageType, Bullet_SingleTarget, Cone, Circle, Single_Target);
ENUM(WeaponStatus, Ready, Reloading);
ENUM(WeaponTargetType, None, Position, Zombie);

// The death that a weapon prefers for its victims.
ENUM(RagdollHint, None, Cut_Head, Light_Impact, Heavy_Impact, Headshot, Bash, Pulverize, Explosion, Heavy_Smash);

ENUM(WeaponEffectType, None, Blind, Vulnerable, Freeze, Headshot, Incapacitate, Knockback, Bleed, Pierce, Pushback,
     Sedate, Slow, Stun, Critical, Cursed, Zap, Confuse, Sleep, Headbang, Scared, Swoon, Holdup);

// A grip selects the hero's animations and the skeleton slot that shows the weapon.
ENUM(WeaponGripTypeRanged, dual, handgun, shotgun, rifle, sniper, assault, smg, crossbow, bow);
ENUM(WeaponGripTypeMelee, cut_heavy, cut_light, hammer_heavy, hammer_light, bat_heavy, bat_light, stab);
ENUM(WeaponGripTypeSpecial, dual, handgun, shotgun, rifle, sniper, assault, smg, crossbow, rl, gl, minigun);
