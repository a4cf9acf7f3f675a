#pragma once

#include <memory>

#include "engine/scene/Component.h"

class Camera;
class MeshRenderer;
class RenderTexture;

// Spares the machine while the map is left open. As long as its camera stands still, the land is one picture, however
// rich it is. When nothing has been touched for a while either, and only scenery moves, every second frame is left out.
class StandingMap : public Component {
public:
    FIELDS(mapCam, landCam, fog)

private:
    void OnLateUpdate() override;
    void OnDisable() override;
    // Whether the camera sees the same land as in the frame before.
    bool NoteView();
    void ShowLand(bool asPicture);

    Ref<Camera> mapCam;
    Ref<Camera> landCam;
    // It is drawn anew with the roads.
    Ref<MeshRenderer> fog;
    std::shared_ptr<RenderTexture> picture;
    Mat4 lastView{0};
    uint64_t lastFog = 0;
    Vec2 lastPointer{0};
    float quietSeconds = 0;
};
