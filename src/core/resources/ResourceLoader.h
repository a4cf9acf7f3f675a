#pragma once

#include "core/singletons/LoomSingleton.h"

class Sprite;

// Applies the settings that depend on the device, and fetches the loading screen's pictures before that screen is
// shown. It outlives the entry scene.
class ResourceLoader : public LoomSingleton<ResourceLoader> {
public:
    Routine LoadLoadingSceneAssets();
    bool LoadingSceneAssetsLoaded() const { return isLoadingSceneLoaded; }
    // Null for what is not loaded.
    const Sprite* GetLoadedAsset(std::string_view i_path) const { return LoadingSceneAssets.ValueOr(i_path); }
    void UnloadLoadingSceneAssets() { LoadingSceneAssets.clear(); }

private:
    void OnStart() override;
    Routine LoadResource(std::string i_path);

    List<std::string> spritesToHandleLoad{"Textures/Loading/GWD_Logo"};
    List<std::string> texturesToHandle{"Textures/Loading/LoadingScreenBackground"};
    OrderedMap<std::string, const Sprite*> LoadingSceneAssets;
    bool isLoadingSceneLoaded = false;
};
