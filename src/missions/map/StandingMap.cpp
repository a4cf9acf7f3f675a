#include "missions/map/StandingMap.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Screen.h"
#include "engine/render/renderers/MeshRenderer.h"
#include "tutorial/MapIsClear.h"

REGISTER_COMPONENT(StandingMap)

namespace {

constexpr float kSecondsUntilRest = 30;

}  // namespace

void StandingMap::OnLateUpdate() {
    const bool stands = NoteView();
    ShowLand(stands);
    // A moving pointer tells that somebody is back, before they press.
    const Vec2 pointer = Input::pointerPosition();
    const bool isUntouched = std::exchange(lastPointer, pointer) == pointer && !Input::pointerIsDown();
    quietSeconds = stands && isUntouched && MapIsClear() ? quietSeconds + Time::unscaledDelta() : 0;
    Screen::SetResting(quietSeconds > kSecondsUntilRest);
}

void StandingMap::OnDisable() {
    mapCam->backdrop = nullptr;
    picture.reset();
    quietSeconds = 0;
    Screen::SetResting(false);
}

bool StandingMap::NoteView() {
    const Mat4 view = mapCam->viewProjection();
    const uint64_t fogNow = fog->texture->revision();
    const bool sameView = std::exchange(lastView, view) == view;
    return std::exchange(lastFog, fogNow) == fogNow && sameView && picture && picture->size() == Screen::size();
}

void StandingMap::ShowLand(bool asPicture) {
    mapCam->cullingMask.Set("MapLand", !asPicture);
    if (!asPicture) {
        mapCam->backdrop = nullptr;
        if (!picture || picture->size() != Screen::size())
            picture = std::make_shared<RenderTexture>(Screen::width(), Screen::height());
    } else if (!mapCam->backdrop) {
        landCam->targetTexture = picture;
        landCam->orthographicSize = mapCam->orthographicSize;
        landCam->RequestRender();
        mapCam->backdrop = picture;
    }
}
