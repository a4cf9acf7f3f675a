#pragma once

#include "engine/scene/Component.h"

// Shows an icon once the game has been without the server's time for a while, and hides it as soon as that is back.
class OfflineIcon : public Component {
public:
    void ShowOfflineMessage();

    FIELDS(icon, refreshTimeout)

private:
    void OnCreate() override { Hide(); }
    void OnUpdate() override;
    void OnPause(bool paused) override;

    void Hide();

    Ref<GameObject> icon;
    float refreshTimeout = 2;
    float refreshTimer = 0;
    bool applicationPaused = false;
};
