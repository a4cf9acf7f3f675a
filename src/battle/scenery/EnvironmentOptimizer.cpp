#include "battle/scenery/EnvironmentOptimizer.h"

#include "battle/scenery/Background.h"
#include "battle/scenery/BackgroundChooser.h"
#include "core/events/NotificationCenter.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"

REGISTER_COMPONENT(EnvironmentOptimizer)

namespace {

bool SeesAnything(const Camera& camera) {
    return std::ranges::any_of(Renderer::Active(), [&](const Renderer* renderer) {
        return camera.cullingMask.Has(renderer->gameObject().layer());
    });
}

}  // namespace

void EnvironmentOptimizer::OnStart() {
    NotificationCenter::AddObserver({this, &EnvironmentOptimizer::BackgroundStartedMoving}, "BackgroundStartedMoving");
    NotificationCenter::AddObserver({this, &EnvironmentOptimizer::BackgroundStopped}, "BackgroundStopped");
    NotificationCenter::AddObserver({this, &EnvironmentOptimizer::LevelStarted}, "LevelStarted");
}

void EnvironmentOptimizer::OnLateUpdate() {
    const Ref<GameObject> background = BackgroundChooser::instance()->activeBackground;
    if (!background) {
        mainCam->backdrop = mainCam->foreground = nullptr;
        return;
    }
    const bool resized = backgroundTex->size() != Screen::size();
    if (resized) MakeTextures();
    if (render || resized || background != cached) RefreshTextures();
    cached = background;
}

void EnvironmentOptimizer::MakeTextures() {
    backgroundCam->targetTexture = backgroundTex = std::make_shared<RenderTexture>(Screen::width(), Screen::height());
    foregroundCam->targetTexture = foregroundTex = std::make_shared<RenderTexture>(Screen::width(), Screen::height());
}

void EnvironmentOptimizer::RefreshTextures() {
    TakeOverVariant();
    backgroundCam->RequestRender();
    mainCam->backdrop = backgroundTex;
    // Blending an empty picture over the whole screen would cost as much as the backdrop does.
    mainCam->foreground = SeesAnything(*foregroundCam) ? foregroundTex : nullptr;
    if (mainCam->foreground) foregroundCam->RequestRender();
}

// A background chooses its variant on the main camera. The variant stands as still as the rest, so it is cached too.
void EnvironmentOptimizer::TakeOverVariant() {
    const uint32_t variants = Layers::MaskOf(Background::kEasyLayer) | Layers::MaskOf(Background::kHardLayer);
    const uint32_t chosen = mainCam->cullingMask.bits & variants;
    if (!chosen) return;
    backgroundCam->cullingMask.bits = (backgroundCam->cullingMask.bits & ~variants) | chosen;
    mainCam->cullingMask.bits &= ~variants;
}

Routine EnvironmentOptimizer::BridgeStaleFrame() {
    DrawSceneryDirectly(true);
    co_await NextFrame();
    RefreshTextures();
    DrawSceneryDirectly(false);
}

void EnvironmentOptimizer::DrawSceneryDirectly(bool directly) {
    mainCam->cullingMask.Set("Background", directly);
    mainCam->cullingMask.Set("Foreground", directly);
}
