#include "abilities/decoys/Decoy.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "ui/sound/SoundManager.h"

Vec3 Decoy::ChooseLanding() {
    constexpr Vec2 kDepth{2, 5}, kLane{0.2f, 0.8f};
    const LevelManager& level = *LevelManager::instance();
    const float x = level.minPositionForTarget - Random::Range(kDepth.x, kDepth.y);
    const float lane = Random::Range(kLane.x, kLane.y);
    return {x, 0, Math::Lerp(level.spawnPointUpOffset, level.spawnPointDownOffset, lane)};
}

GameObject& Decoy::Replace(ActivatedAbility& owner, const GameObject& source) {
    Discard();
    object_ = owner.Spawn(source, owner.transform().position());
    return *object_;
}

void Decoy::Start(ActivatedAbility& owner, Routine routine) {
    routine_ = owner.StartRoutine(std::move(routine));
}

Routine Decoy::Lure(float seconds) {
    for (float timer = 0; timer <= seconds && object_; timer += Time::delta()) {
        for (Zombie* zombie : LevelManager::instance()->activeZombies) zombie->Taunt(object());
        co_await NextFrame();
    }
}

void Decoy::Remove() {
    if (!object_ || !LevelManager::exists()) return;
    for (Zombie* zombie : LevelManager::instance()->activeZombies) {
        if (zombie) zombie->UnTaunt(object());
    }
    object_->SetActive(false);
    Destroy(std::exchange(object_, nullptr));
}

void Decoy::Discard() {
    routine_.Stop();
    Remove();
}

void Decoy::Explode(ActivatedAbility& owner, GameObject* effect, float percent) {
    constexpr float kBlastRange = 5;
    const Vec3 position = object_->transform().position();
    Remove();
    owner.PlayParticlesInstant(effect, position);
    SoundManager::instance()->PlaySound("ability_blast");
    RangedWeapon* gun = owner.hero().rangedWeapon;
    DamageInformation hit = SkillUtils::AbilityHit(owner.hero(), gun->GetDamage(nullptr) * (percent / 100), position,
                                                   Vec3(0), RagdollDamageHint::Explosion);
    hit.sourceWeapon = gun;
    DamageManager::instance()->DealDamageAoE(hit, kBlastRange);
}
