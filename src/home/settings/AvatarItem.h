#pragma once

#include "engine/scene/Component.h"

class Image;
class SomethingToClaimBehavior;

// One cell of the grid of avatars.
class AvatarItem : public Component {
public:
    void SetAvatar(std::string _avatarId, Callback _SelectCallback);
    void RefreshAvatar();
    void OnAvatarSelected() { SelectCallback(); }
    void UpdateSelection(std::string_view selectedAvatar) { selectedMarker->SetActive(avatarId == selectedAvatar); }

    FIELDS(avatar, lockedImage, selectedMarker, notifier)

private:
    Ref<Image> avatar;
    Ref<GameObject> lockedImage;
    Ref<GameObject> selectedMarker;
    Ref<SomethingToClaimBehavior> notifier;
    std::string avatarId;
    Callback SelectCallback;
};
