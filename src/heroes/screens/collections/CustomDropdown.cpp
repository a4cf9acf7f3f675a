#include "heroes/screens/collections/CustomDropdown.h"

#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(CustomDropdown)
REGISTER_COMPONENT(ScaleImage)

void CustomDropdown::Initialize(Delegate<void(CustomDropdown&)> created, Callback destroyed) {
    onCreate = std::move(created);
    onDestroy = std::move(destroyed);
}

void CustomDropdown::OnListBuilt(GameObject&) {
    EventListeners::instance()->RegisterBackButtonListener({this, &Dropdown::Close});
    onCreate(*this);
}

void CustomDropdown::OnListClosing() {
    if (EventListeners::exists()) EventListeners::instance()->RemoveBackButtonListener({this, &Dropdown::Close});
    onDestroy();
}

void ScaleImage::SetImage() {
    constexpr Vec2 kStarRowSize{270, 70};
    imageRect->SetSize(kStarRowSize);
}
