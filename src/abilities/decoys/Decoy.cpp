#include "abilities/decoys/Decoy.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"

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
