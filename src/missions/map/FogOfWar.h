#pragma once

#include <memory>

#include "engine/scene/Component.h"

class MeshRenderer;
class RenderTexture;
class Sprite;

// The murk over the land that the player has not come near yet, and the clouds above it all. It shares its object with
// Locations.
class FogOfWar : public Component {
public:
    // Clears a spot around each of these locations, and around no other.
    void UpdateFowTexture(const List<std::string>& cities);
    void ShowClouds() { clouds->SetActive(true); }
    void HideClouds() { clouds->SetActive(false); }

    FIELDS(fog, rangeMaterial, clouds)

private:
    void OnCreate() override;

    // Its shader reads the mask as its picture.
    Ref<MeshRenderer> fog;
    const Sprite* rangeMaterial = nullptr;
    Ref<GameObject> clouds;
    // White where the land is revealed.
    std::shared_ptr<RenderTexture> fowTex;
};
