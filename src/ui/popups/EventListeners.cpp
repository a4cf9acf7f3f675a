#include "ui/popups/EventListeners.h"

#include "engine/input/Input.h"
#include "engine/ui/CanvasContents.h"

REGISTER_COMPONENT(EventListeners)
REGISTER_ACTIONS(EventListeners, PopMenu)

namespace {

constexpr int kHidden = -1;
constexpr int kBelowAll = 0;

// What counts is where its object begins among those on the screen, which are sorted from back to front. So a parent
// lies behind its children.
int PlaceOf(const EventListeners::OnBackButtonPressed& handler, const std::vector<const GameObject*>& onScreen) {
    if (!handler.component) return kBelowAll;
    const GameObject& object = handler.component->gameObject();
    const auto first = std::ranges::find_if(onScreen, [&](const GameObject* each) { return each->IsWithin(object); });
    return first == onScreen.end() ? kHidden : static_cast<int>(first - onScreen.begin()) + 1;
}

}  // namespace

void EventListeners::RegisterBackButtonListener(OnBackButtonPressed i_callback) {
    RemoveBackButtonListener(i_callback);
    onBackButtonCB.push_back(std::move(i_callback));
}

void EventListeners::RemoveBackButtonListener(const OnBackButtonPressed& i_callback) {
    onBackButtonCB.RemoveIf([&](const OnBackButtonPressed& each) { return each.action == i_callback.action; });
}

void EventListeners::PopMenu() {
    onBackButtonCB.RemoveIf([](const OnBackButtonPressed& handler) { return !handler.action; });
    const std::vector<const GameObject*> onScreen = CanvasContents::ObjectsOnScreen();
    Callback front;
    int frontPlace = kBelowAll;
    for (const OnBackButtonPressed& handler : onBackButtonCB) {
        const int place = PlaceOf(handler, onScreen);
        if (place < frontPlace) continue;
        front = handler.action;
        frontPlace = place;
    }
    front();
}

void EventListeners::OnUpdate() {
    if (Input::backPressed()) PopMenu();
}
