/*
 * Sets the time scale and the picture limits at start, and on request loads the listed paths in
 * one routine each. The finished flag rises after the last routine has ended, and from then on the
 * pictures can be fetched by path.
 */
#include "core/resources/ResourceLoader.h"

#include "engine/platform/Device.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"

namespace {

constexpr float kFixedStepSeconds = 0.02f;
constexpr int kTallestScreen = 1920;
constexpr int kMegabytesForFullTextures = 1030;

// Both limits are static and would outlive the loader, so an engine reset puts them back to 0.
void LiftDeviceLimits() {
    Screen::SetHeightLimit(0);
    Sprite::textureLimit = 0;
}

}  // namespace

REGISTER_COMPONENT(ResourceLoader)
ON_ENGINE_RESET(LiftDeviceLimits)

void ResourceLoader::OnStart() {
    Time::SetScale(1);
    Time::SetFixedDelta(kFixedStepSeconds);
    Screen::SetHeightLimit(kTallestScreen);
    Sprite::textureLimit = Device::current().memoryMegabytes < kMegabytesForFullTextures ? 1 : 0;
    gameObject().KeepAcrossScenes();
}

Routine ResourceLoader::LoadLoadingSceneAssets() {
    List<RoutineHandle> loads;
    for (const std::string& path : spritesToHandleLoad) loads.push_back(StartRoutine(LoadResource(path)));
    for (const std::string& path : texturesToHandle) loads.push_back(StartRoutine(LoadResource(path)));
    // All loads are started before the first wait, so they overlap instead of queueing.
    for (const RoutineHandle& load : loads) co_await load;
    isLoadingSceneLoaded = true;
}

Routine ResourceLoader::LoadResource(std::string i_path) {
    co_await NextFrame();
    // A path that is listed twice, or loaded again before unloading, ends here.
    if (!LoadingSceneAssets.Add(i_path, Sprite::Find(i_path))) throw GameError(i_path + " is already loaded");
}
