#pragma once

#include "engine/scene/Component.h"

class Image;
class Sprite;

// The marker that shows whether a mission advances while the player is away, advances faster, or is stuck.
class MissionOfflineIndicator : public Component {
public:
    // Blocked, or else advancing as fast as the zeppelin makes it.
    void Show(bool blocked);
    void SetAdvance();
    void SetBlocked();
    void SetSpeedup();

    FIELDS(offlineIndicator, offlineBlockedSprite, offlineAdvanceSprite, offlineSpeedupSprite)

private:
    Ref<Image> offlineIndicator;
    const Sprite* offlineBlockedSprite = nullptr;
    const Sprite* offlineAdvanceSprite = nullptr;
    const Sprite* offlineSpeedupSprite = nullptr;
};
