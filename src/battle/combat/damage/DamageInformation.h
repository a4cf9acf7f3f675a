#pragma once

#include <memory>

#include "battle/combat/weapons/WeaponEffect.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Hero;
class Weapon;

ENUM(DamageSourceType, None, Ability);

// The kind of hit. It styles the damage number and chooses how the victim falls.
ENUM(RagdollDamageHint, None, Explosion, AOE, Cone, Ability, Headshot, Critical, Cut_Head, Tap);

// The on-hit effects of one shot, or null for none. Every copy of a record shares them, so an effect that one victim
// uses up, as a pierce is, is gone for the next.
using SharedEffects = std::shared_ptr<List<WeaponEffect>>;

// One hit on its way to a zombie, from a weapon, an ability, a tap or an explosion.
struct DamageInformation {
    DamageInformation() = default;
    DamageInformation(GVNumber dmg, Ref<Hero> hero, Vec3 pos, Vec3 dir, Ref<Weapon> weapon = {},
                      SharedEffects effects = {})
        : damage(dmg),
          sourceHero(hero),
          position(pos),
          direction(dir),
          sourceWeapon(weapon),
          weaponEffects(std::move(effects)) {}

    void AddEffect(WeaponEffect effect) {
        if (!weaponEffects) weaponEffects = std::make_shared<List<WeaponEffect>>();
        weaponEffects->push_back(effect);
    }

    GVNumber damage;
    Ref<Hero> sourceHero;
    // Where it lands; the centre of an area hit.
    Vec3 position{};
    // The way it pushes, of length 1. Zero pushes nobody.
    Vec3 direction{};
    Ref<Weapon> sourceWeapon;
    SharedEffects weaponEffects;
    DamageSourceType sourceType = DamageSourceType::None;
    RagdollDamageHint ragdollDamageHint = RagdollDamageHint::None;
};
