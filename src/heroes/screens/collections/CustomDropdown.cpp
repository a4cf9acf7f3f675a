/*
 * Passes a dropdown's opening and closing on to the two callbacks given to Initialize, which must
 * therefore run before the list first opens, and gives option pictures a fixed size on request.
 */
#include "heroes/screens/collections/CustomDropdown.h"

REGISTER_COMPONENT(CustomDropdown)
REGISTER_COMPONENT(ScaleImage)

void CustomDropdown::Initialize(Delegate<void(CustomDropdown&)> created, Callback destroyed) {
    onCreate = std::move(created);
    onDestroy = std::move(destroyed);
}

void CustomDropdown::OnListBuilt(GameObject&) {
    onCreate(*this);
}

void CustomDropdown::OnListClosing() {
    onDestroy();
}

void ScaleImage::SetImage() {
    constexpr Vec2 kStarRowSize{270, 70};
    imageRect->SetSize(kStarRowSize);
}
