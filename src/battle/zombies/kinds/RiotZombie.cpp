#include "battle/zombies/kinds/RiotZombie.h"

#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/weapons/WeaponEffect.h"
#include "battle/zombies/states/AttackZombieState.h"
#include "battle/zombies/states/DropShieldZombieState.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "core/util/RandomLists.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/WorldSkeleton.h"

REGISTER_COMPONENT(RiotZombie)

namespace {

constexpr float kShieldWalkUnitsPerSecond = 8;
constexpr DebuffSet kDisablingEffects = kMovementStopDebuffs | DebuffBits(ZombieDebuff::Confused, ZombieDebuff::Scared);
constexpr DebuffSet kShieldDroppingDebuffs = kMovementStopDebuffs | DebuffBits(ZombieDebuff::Taunted);

bool HasDisablingEffect(const DamageInformation& damageInfo) {
    return damageInfo.weaponEffects && std::ranges::any_of(*damageInfo.weaponEffects, [](const WeaponEffect& effect) {
               return Chances::Check(effect.chanceToTriggerCurrent / 100) &&
                      (DebuffBits(Zombie::GetZombieDebuffForWeaponEffect(effect.type)) & kDisablingEffects) != 0;
           });
}

bool PassesShield(const DamageInformation& damageInfo) {
    return damageInfo.ragdollDamageHint == RagdollDamageHint::Explosion ||
           damageInfo.ragdollDamageHint == RagdollDamageHint::Ability ||
           damageInfo.sourceType == DamageSourceType::Ability;
}

}  // namespace

RiotZombie::RiotZombie() = default;
RiotZombie::~RiotZombie() = default;

void RiotZombie::OnCreate() {
    Zombie::OnCreate();
    walkShield = std::make_unique<WalkShieldZombieState>(*this);
    dropShield = std::make_unique<DropShieldZombieState>(*this);
    walkShieldAnimation_ = {skeleton->data()->GetAnimation("anim_walk7"), kShieldWalkUnitsPerSecond};
    shieldSlot = skeleton->GetSlot("shield");
}

void RiotZombie::OnUpdate() {
    Zombie::OnUpdate();
    if (HoldsShield() && skeleton->scale().x < 0) ChangeState(*dropShield);
}

// Dressing the zombie anew puts the shield back in its hand.
void RiotZombie::ResetZombie() {
    Zombie::ResetZombie();
    shieldUp_ = true;
}

void RiotZombie::ChangeState(ZombieState& state) {
    if (dropShield && GetState() == dropShield.get() && &state != dropShield.get()) {
        shieldUp_ = false;
        shieldSlot.Show("");
    }
    if (shieldUp_ && &state == attack.get()) return Zombie::ChangeState(*dropShield);
    if (shieldUp_ && &state == walk.get()) return Zombie::ChangeState(*walkShield);
    // The end of a debuff may ask for a state that the zombie was in while it still had the shield.
    if (!shieldUp_ && (&state == dropShield.get() || &state == walkShield.get())) return Zombie::ChangeState(*walk);
    Zombie::ChangeState(state);
}

void RiotZombie::ApplyDebuffStates(ZombieDebuff effectToApply, float effectParam, Hero* sourceHero, int debuffIdx) {
    if (IsDead() || !IsOnScreen()) return;
    // Drawn here, as it may be one that this zombie withstands.
    if (effectToApply == ZombieDebuff::Random) effectToApply = DrawRandomDebuff();
    if (effectToApply == ZombieDebuff::Slowed || effectToApply == ZombieDebuff::Sedated) return ShowImmuneText();
    if (shieldUp_ && (DebuffBits(effectToApply) & kShieldDroppingDebuffs) != 0) ChangeState(*dropShield);
    Zombie::ApplyDebuffStates(effectToApply, effectParam, sourceHero, debuffIdx);
}

void RiotZombie::Hit(DamageInformation damageInfo) {
    if (HoldsShield()) {
        if (HasDisablingEffect(damageInfo)) {
            ChangeState(*dropShield);
            damageInfo.damage = 1;
        } else if (!PassesShield(damageInfo)) {
            return ShowImmuneText();
        }
    }
    Zombie::Hit(std::move(damageInfo));
}
