#include "home/settings/AvatarItem.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/AvatarManager.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(AvatarItem)
REGISTER_ACTIONS(AvatarItem, OnAvatarSelected)

void AvatarItem::SetAvatar(std::string _avatarId, Callback _SelectCallback) {
    avatarId = std::move(_avatarId);
    SelectCallback = std::move(_SelectCallback);
    gameObject().SetName(avatarId);
    RefreshAvatar();
}

void AvatarItem::RefreshAvatar() {
    const AvatarManager& avatars = *AvatarManager::instance();
    const bool unlocked = avatars.avatars().At(avatarId).IsUnlocked();
    avatar->SetSprite(SpriteManager::instance()->GetAvatar(avatarId));
    avatar->SetGreyscale(!unlocked);
    lockedImage->SetActive(!unlocked);
    GetComponent<Button>()->SetInteractable(unlocked);
    notifier->ShowSomethingToClaim(unlocked && avatars.IsNewlyUnlocked(avatarId));
}
