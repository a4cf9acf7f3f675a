#include "engine/ui/events/EventSystem.h"

#include <optional>
#include <utility>

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/events/PointerHandlers.h"

namespace {

// A player who taps on within so many seconds has not looked at what came up, and soon taps on because nothing happens.
constexpr double kSecondsBetweenHastyTaps = 0.4;
constexpr double kLongestHaste = 1;
// A longer frame counts as this, because nobody sees what comes up while the game stalls.
constexpr float kLongestFrame = 0.2f;
// Canvas units between two taps at one place.
constexpr float kFingerReach = 90;

// One press of the pointer, from down to up.
struct Gesture {
    Ref<GameObject> hit;
    Ref<GameObject> pressed;
    Ref<GameObject> dragged;
    Vec2 start{0};
    bool isInside = true;
    bool becameDrag = false;
    bool isHasty = false;
};

// Marks a control that hasty taps may mean: a player knows that one cross lies under another, or that the next row to
// claim moves up.
class TakesHastyTaps : public Component {};
REGISTER_COMPONENT(TakesHastyTaps)

// The last tap that counted.
struct Tap {
    Ref<GameObject> target;
    Vec2 position{0};
    double end = -kLongestHaste;
};

Gesture gesture;
Tap lastTap;
double lastRelease = -kLongestHaste;
// The clock of these taps.
double secondsSeen = 0;
Ref<Component> focusedComponent;
std::optional<bool> touchIsOverInterface;

// The nearest object from this one upward with an enabled handler that agrees.
template <class Handler, class Predicate>
GameObject* FindHandlerObject(GameObject* object, Predicate agrees) {
    for (; object; object = object->parent()) {
        if (!object->activeInHierarchy()) continue;
        for (Component* component : object->components()) {
            auto* handler = component->enabled() ? dynamic_cast<Handler*>(component) : nullptr;
            bool agreed = false;
            if (handler) component->Guard([&] { agreed = agrees(*handler); });
            if (agreed) return object;
        }
    }
    return nullptr;
}

template <class Handler>
GameObject* FindHandlerObject(GameObject* object) {
    return FindHandlerObject<Handler>(object, [](const Handler&) { return true; });
}

template <class Handler>
void SendPointerEvent(Ref<GameObject> object, void (Handler::*method)(const PointerEvent&), const PointerEvent& event,
                      bool evenIfHidden = false) {
    const auto listens = [&] { return object && (evenIfHidden || object->activeInHierarchy()); };
    // A handler may add components, or hide its object.
    for (int i = 0; listens() && i < object->components().count(); ++i) {
        Component& component = *object->components()[i];
        auto* handler = component.enabled() ? dynamic_cast<Handler*>(&component) : nullptr;
        if (handler) component.Guard([&] { (handler->*method)(event); });
    }
}

// Such a tap is meant for what took the last one, not for what has come up in its place since.
bool IsHasty(const GameObject* target, Vec2 position) {
    return secondsSeen - lastRelease < kSecondsBetweenHastyTaps && secondsSeen - lastTap.end < kLongestHaste &&
           glm::distance(position, lastTap.position) < kFingerReach * Canvas::scaleFactor() &&
           lastTap.target.get() != target && !(target && target->FindComponent<TakesHastyTaps>()) &&
           lastTap.target.get() != EventSystem::PressTargetAt(lastTap.position);
}

void BeginGesture(GameObject* hit, const PointerEvent& event) {
    GameObject* target = FindHandlerObject<PressHandler>(hit);
    const bool isHasty = IsHasty(target, event.position);
    gesture = {.hit = hit, .pressed = isHasty ? nullptr : target, .start = event.position, .isHasty = isHasty};
    if (!isHasty && focusedComponent && !(hit && hit->IsWithin(focusedComponent->gameObject())))
        EventSystem::SetFocus(nullptr);
    GameObject* draggable = FindHandlerObject<DragHandler>(gesture.hit.get());
    for (; draggable; draggable = FindHandlerObject<DragHandler>(draggable->parent())) {
        SendPointerEvent(draggable, &DragHandler::OnPotentialDrag, event);
    }
    SendPointerEvent(gesture.pressed, &PressHandler::OnPointerDown, event);
}

void TryBeginDrag(const PointerEvent& event) {
    if (glm::distance(event.position, gesture.start) < EventSystem::kDragThreshold * Canvas::scaleFactor()) return;
    GameObject* taker = FindHandlerObject<DragHandler>(
        gesture.hit.get(), [&](const DragHandler& handler) { return handler.AcceptsDrag(event); });
    if (!taker) return;
    gesture.dragged = taker;
    gesture.becameDrag = true;
    if (gesture.pressed.get() != taker) {
        SendPointerEvent(std::exchange(gesture.pressed, nullptr), &PressHandler::OnPointerUp, event);
    }
    SendPointerEvent(gesture.dragged, &DragHandler::OnBeginDrag, event);
}

void ContinueGesture(GameObject* hit, const PointerEvent& event) {
    const bool isInside = FindHandlerObject<PressHandler>(hit) == gesture.pressed.get();
    if (!gesture.becameDrag) TryBeginDrag(event);
    if (event.delta != Vec2(0)) SendPointerEvent(gesture.dragged, &DragHandler::OnDrag, event);
    if (std::exchange(gesture.isInside, isInside) == isInside) return;
    SendPointerEvent(gesture.pressed, isInside ? &PressHandler::OnPointerEnter : &PressHandler::OnPointerExit, event);
}

void EndGesture(const PointerEvent& event, bool mayClick) {
    const Gesture ended = std::exchange(gesture, {});
    lastRelease = secondsSeen;
    if (ended.becameDrag)
        lastTap = {};
    else if (!ended.isHasty)
        lastTap = {ended.pressed, ended.start, lastRelease};
    SendPointerEvent(ended.pressed, &PressHandler::OnPointerUp, event);
    if (mayClick && ended.isInside && !ended.becameDrag) {
        SendPointerEvent(ended.pressed, &PressHandler::OnPointerClick, event);
    }
    // What a drag has taken away for its time must come back, also when its object has gone from the screen.
    SendPointerEvent(ended.dragged, &DragHandler::OnEndDrag, event, true);
}

void RouteTouch(const Touch& touch) {
    GameObject* hit = CanvasContents::ObjectAt(touch.position);
    touchIsOverInterface = hit != nullptr;
    if (touch.phase == TouchPhase::Began) return BeginGesture(hit, {touch.position, Vec2(0), touch.position});

    const PointerEvent event{touch.position, touch.deltaPosition, gesture.start};
    ContinueGesture(hit, event);
    if (Input::pointerWentUp()) EndGesture(event, touch.phase == TouchPhase::Ended);
}

void RouteWheel(Vec2 position, float notches) {
    GameObject* taker = FindHandlerObject<WheelHandler>(CanvasContents::ObjectAt(position),
                                                        [](const WheelHandler& each) { return each.AcceptsWheel(); });
    SendPointerEvent(taker, &WheelHandler::OnWheel, {position, Vec2(0), position, notches});
}

// The middle where that is free, and otherwise somewhere nearer the edges.
std::optional<Vec2> FindPointReaching(const GameObject& target, const Rect& area) {
    static constexpr std::array kFractions{0.5f, 0.2f, 0.8f, 0.03f, 0.97f};
    for (const float y : kFractions) {
        for (const float x : kFractions) {
            const Vec2 point = area.min() + area.size() * Vec2(x, y);
            if (EventSystem::PressTargetAt(point) == &target) return point;
        }
    }
    return std::nullopt;
}

}  // namespace

FRAME_SYSTEM(Input, 10, EventSystem::Update)
ON_ENGINE_RESET([] { lastTap = {}; })

namespace EventSystem {

void Update() {
    secondsSeen += std::min(Time::unscaledDelta(), kLongestFrame);
    touchIsOverInterface.reset();
    if (!Input::touch() && Input::wheel() == 0) return;
    Canvas::UpdateAll();
    if (Input::touch()) RouteTouch(*Input::touch());
    if (Input::wheel() != 0) RouteWheel(Input::pointerPosition(), Input::wheel());
}

bool IsPointerOverInterface() {
    return touchIsOverInterface ? *touchIsOverInterface : IsOverInterface(Input::pointerPosition());
}

bool IsOverInterface(Vec2 position) {
    return CanvasContents::ObjectAt(position) != nullptr;
}

GameObject* PressTargetAt(Vec2 position) {
    return FindHandlerObject<PressHandler>(CanvasContents::ObjectAt(position));
}

std::vector<Tappable> Tappables() {
    const CanvasContents::Snapshot unchanging;
    std::vector<Tappable> tappables;
    for (const auto& [object, area] : CanvasContents::Blockers()) {
        GameObject* target =
            FindHandlerObject<PressHandler>(object, [](const PressHandler& each) { return each.AcceptsPress(); });
        if (!target || std::ranges::count(tappables, target, &Tappable::object) > 0) continue;
        if (const auto point = FindPointReaching(*target, area)) tappables.push_back({target, *point});
    }
    return tappables;
}

void EndTaps() {
    lastTap.target = nullptr;
}

Component* focus() {
    return focusedComponent.get();
}

void SetFocus(Component* component) {
    Component* loser = focusedComponent.get();
    focusedComponent = component;
    auto* handler = dynamic_cast<FocusHandler*>(loser);
    if (handler && loser != component) loser->Guard([&] { handler->OnFocusLost(); });
}

}  // namespace EventSystem
