#pragma once

#include "engine/scene/Component.h"

class Image;
class Mission;
class Sprite;

// The marker that shows whether a mission advances while the player is away, advances faster, is stuck, or has cleared
// every stage.
class MissionOfflineIndicator : public Component {
public:
    // Cleared, blocked, or else advancing as fast as the zeppelin makes it.
    void Show(const Mission& mission, bool blocked);
    void SetAdvance();
    void SetBlocked();
    void SetSpeedup();

    FIELDS(offlineIndicator, offlineBlockedSprite, offlineAdvanceSprite, offlineSpeedupSprite, offlineClearedSprite)

private:
    Ref<Image> offlineIndicator;
    const Sprite* offlineBlockedSprite = nullptr;
    const Sprite* offlineAdvanceSprite = nullptr;
    const Sprite* offlineSpeedupSprite = nullptr;
    const Sprite* offlineClearedSprite = nullptr;
};
