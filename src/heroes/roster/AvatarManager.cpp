/*
 * Offers one avatar for each hero of the roster and keeps the player's choice in
 * GameLoadingManager, while unlock events feed the list of avatars not yet seen.
 */
#include "heroes/roster/AvatarManager.h"

#include "core/events/GlobalCallbacks.h"
#include "heroes/roster/HeroesManager.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(AvatarManager)

bool Avatar::IsUnlocked() const {
    HeroData* hero = HeroesManager::FindHero(id);
    // Asking about a roster hero may spend shards, since this check can buy stars.
    return hero ? hero->IsHeroUnlocked(true) : isUnlocked;
}

void AvatarManager::OnCreate() {
    LoomSingleton::OnCreate();
    GlobalCallbacks::OnCharacterUnlock.Register(this, &AvatarManager::AddNewAvatar);
}

void AvatarManager::OnStart() {
    StartRoutine(BuildAvatars());
}

void AvatarManager::OnDestroy() {
    GlobalCallbacks::OnCharacterUnlock.Unregister(this, &AvatarManager::AddNewAvatar);
}

Routine AvatarManager::BuildAvatars() {
    co_await Until([] { return HeroesManager::exists(); });
    for (const auto& [id, hero] : HeroesManager::heroRoster()) avatars_[id] = {id};
    // A chosen id that the roster lacks falls back to the default.
    if (!avatars_.Contains(GetCurrentAvatarId())) SetCurrentAvatarId(kDefaultAvatar);
}

const std::string& AvatarManager::GetCurrentAvatarId() const {
    return GameLoadingManager::instance()->avatar;
}

void AvatarManager::SetCurrentAvatarId(std::string id) {
    GameLoadingManager::instance()->avatar = std::move(id);
}
