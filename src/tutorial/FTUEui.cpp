#include "tutorial/FTUEui.h"

#include "core/locale/Locale.h"
#include "engine/input/Input.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/RectGeometry.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/CityPlate.h"
#include "tutorial/TutorialCanvas.h"
#include "ui/popups/EventListeners.h"
#include "ui/widgets/layout/CenterObjectInScrollRect.h"

REGISTER_COMPONENT(FTUEui)
REGISTER_ACTIONS(FTUEui, Continue)

namespace {

constexpr float kHoleMargin = 14;
constexpr float kPlateHoleMargin = 72;
// The room that the hand takes beside the point that it touches.
constexpr float kHandRoom = 230;
constexpr float kStorytellerGap = 50;
// From the middle of the screen, as a share of its height.
constexpr float kStorytellerOffset = 0.26f;
constexpr float kStorytellerRoadHeight = -120;
// From the foot of the screen.
constexpr float kStorytellerCardsHeight = 345;
// A player who is tapping away at something else should not lose a message unread.
constexpr double kSecondsBeforeDismissal = 0.4;

Rect AreaOf(const GameObject& object, const RectTransform& space) {
    return RectGeometry::BoundsIn(object.rectTransform(), space);
}

// These two give the storyteller's height above the middle of the screen.
float HeightOf(StorytellerAnchor anchor, float screenHeight) {
    if (anchor == StorytellerAnchor::Middle) return kStorytellerRoadHeight;
    if (anchor == StorytellerAnchor::Cards) return kStorytellerCardsHeight - screenHeight / 2;
    return (anchor == StorytellerAnchor::Upper ? 1 : -1) * kStorytellerOffset * screenHeight;
}

float HeightBeside(const Rect& area, float clearance) {
    const float middle = area.center().y;
    return middle < kHandRoom ? std::max(area.max().y, middle + kHandRoom / 2) + clearance
                              : std::min(area.min().y, middle - kHandRoom) - clearance;
}

}  // namespace

Ref<FTUEui> FTUEui::mapInstance() {
    return TutorialCanvas::instance()->scripted;
}

bool FTUEui::CanBeTapped(const GameObject& object) {
    if (!object.activeInHierarchy()) return false;
    const Ref<Button> button = object.GetComponent<Button>();
    if (button && !(button->enabled() && button->AcceptsPress())) return false;
    const Vec2 middle = object.rectTransform().WorldBounds().center();
    const GameObject* hit = CanvasContents::ObjectAt(middle, &TutorialCanvas::instance()->gameObject());
    return hit && hit->IsWithin(object);
}

void FTUEui::KeepInSight(GameObject& object) {
    if (Input::pointerIsDown() || !object.activeInHierarchy()) return;
    if (const Ref<CityPlate> plate = object.GetComponent<CityPlate>()) {
        // It can also hide under a bar.
        if (!CanBeTapped(object)) MapManager::instance()->locationScript->FocusMission(*plate->mission, true, false);
    } else if (const Ref<ScrollView> list = object.GetComponentInParent<ScrollView>()) {
        const Vec2 middle = object.rectTransform().WorldBounds().center();
        if (!list->viewport().WorldBounds().Contains(middle))
            CenterObjectInScrollRect::ScrollToCenter(*list, object.rectTransform());
    }
}

void FTUEui::ShowStoryteller(std::string_view textKey, StorytellerAnchor anchor) {
    this->anchor = anchor;
    speaks = true;
    spokenAt = Time::unscaledNow();
    message->SetText(Locale::GetString(textKey));
    // Switched on again by Present, which starts its animation anew.
    storyteller->gameObject().SetActive(false);
}

void FTUEui::HideStoryteller() {
    speaks = false;
    DeactivateStoryTellerButton();
}

void FTUEui::ActivateStoryTellerButton(Callback continuation) {
    waitsForTap = true;
    onContinue = std::move(continuation);
}

void FTUEui::DeactivateStoryTellerButton() {
    waitsForTap = false;
    onContinue = {};
}

void FTUEui::PointAt(GameObject& object) {
    target = &object;
    points = true;
    masks = false;
}

void FTUEui::Spotlight(GameObject& object) {
    PointAt(object);
    masks = true;
}

void FTUEui::HideFinger() {
    target = nullptr;
    points = masks = false;
}

void FTUEui::HideAll() {
    HideStoryteller();
    HideFinger();
}

bool FTUEui::IsShowing() const {
    return storyteller->gameObject().activeSelf() || finger->gameObject().activeSelf();
}

GameObject* FTUEui::pointedObject() const {
    return finger->gameObject().activeSelf() ? target.get() : nullptr;
}

void FTUEui::Continue() {
    if (!waitsForTap || Time::unscaledNow() < spokenAt + kSecondsBeforeDismissal) return;
    const Callback continuation = onContinue;
    HideStoryteller();
    continuation();
}

void FTUEui::Present(bool allowed) {
    if (allowed && masks && target) KeepInSight(*target);
    const bool pointing = allowed && points && target && CanBeTapped(*target);
    // A message that a tap dismisses needs no target to get the player past it.
    const bool speaking = allowed && speaks && (pointing || !points || waitsForTap);
    const bool listening = speaking && waitsForTap;
    finger->gameObject().SetActive(pointing);
    mask->SetActive(pointing && masks);
    storyteller->gameObject().SetActive(speaking);
    storytellerButton->SetActive(listening);
    continueHint->SetActive(listening);
    HoldBackKey(listening || (pointing && masks));

    const Rect area = pointing ? AreaOf(*target, rectTransform()) : Rect{};
    if (pointing) PlaceFinger(area);
    if (speaking) PlaceStoryteller(pointing ? &area : nullptr);
}

void FTUEui::PlaceFinger(const Rect& area) {
    const Rect screen = rectTransform().rect();
    // A city's name hangs below its plate.
    const float margin = target->GetComponent<BaseCityPlate>() ? kPlateHoleMargin : kHoleMargin;
    hole->SetSize(area.size() + 2 * margin);
    hole->SetAnchoredPosition(area.min() - margin - screen.min());
    // The hand comes from the lower right, and from the other side where that is off the screen.
    const Vec2 tip = area.center() + Vec2(0.15f, -0.15f) * glm::min(area.size(), Vec2(kHandRoom));
    finger->SetAnchoredPosition(tip - screen.min());
    finger->SetLocalScale(
        {tip.x + kHandRoom > screen.max().x ? -1.f : 1.f, tip.y - kHandRoom < screen.min().y ? -1.f : 1.f, 1.f});
}

void FTUEui::PlaceStoryteller(const Rect* avoided) {
    const bool follows = anchor == StorytellerAnchor::Auto && avoided;
    const float y = follows ? HeightBeside(*avoided, storyteller->size().y / 2 + kStorytellerGap)
                            : HeightOf(anchor, rectTransform().size().y);
    storyteller->SetAnchoredPosition({0, y});
}

void FTUEui::HoldBackKey(bool hold) {
    if (std::exchange(holdsBackKey, hold) == hold) return;
    const Ref<EventListeners> backKey = EventListeners::instance();
    hold ? backKey->RegisterBackButtonListener({this, &FTUEui::Continue})
         : backKey->RemoveBackButtonListener({this, &FTUEui::Continue});
}
