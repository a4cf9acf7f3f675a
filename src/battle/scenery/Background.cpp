#include "battle/scenery/Background.h"

#include "battle/scenery/BackgroundChooser.h"
#include "engine/render/Camera.h"
#include "missions/model/Mission.h"

REGISTER_COMPONENT(Background)

namespace {

void PutOnVariantLayers(GameObject& object) {
    if (object.name().find("HM_") != std::string::npos) {
        object.SetLayer(Layers::Named(Background::kHardLayer));
    } else if (object.name().find("EM_") != std::string::npos) {
        object.SetLayer(Layers::Named(Background::kEasyLayer));
    }
    for (GameObject* child : object.children()) PutOnVariantLayers(*child);
}

}  // namespace

std::string Background::SceneOf(std::string_view backgroundName) {
    return fmt::format("Backgrounds/{}", backgroundName);
}

void Background::OnCreate() {
    if (BackgroundChooser::exists()) BackgroundChooser::instance()->SetActiveBackground(&gameObject());
    SetLayers();
}

void Background::SetLayers() {
    PutOnVariantLayers(gameObject());
}

void Background::Init(const Mission* mission) {
    Camera* camera = Camera::main();
    if (!mission || !camera) return;
    camera->cullingMask.Set(kHardLayer, mission->HardMode());
    camera->cullingMask.Set(kEasyLayer, !mission->HardMode());
}
