#pragma once

#include <memory>

#include "engine/scene/Component.h"

class Camera;
class RenderTexture;
struct Notification;

// Draws the scenery into two pictures, which the main camera shows behind and in front of the battle. They are drawn
// again only when the scenery or the screen changes, so standing scenery costs one quad however rich it is.
class EnvironmentOptimizer : public Component {
public:
    void RefreshTextures();

    FIELDS(mainCam, backgroundCam, foregroundCam)

    Ref<Camera> mainCam;
    Ref<Camera> backgroundCam;
    Ref<Camera> foregroundCam;

private:
    void OnCreate() override { MakeTextures(); }
    void OnStart() override;
    void OnLateUpdate() override;

    void BackgroundStartedMoving(const Notification&) { render = true; }
    void BackgroundStopped(const Notification&) { render = false; }
    void LevelStarted(const Notification&) { StartRoutine(BridgeStaleFrame()); }
    Routine BridgeStaleFrame();
    void DrawSceneryDirectly(bool directly);
    void MakeTextures();
    void TakeOverVariant();

    std::shared_ptr<RenderTexture> backgroundTex;
    std::shared_ptr<RenderTexture> foregroundTex;
    // Which background the pictures show.
    Ref<GameObject> cached;
    bool render = false;
};
