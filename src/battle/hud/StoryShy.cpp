#include "battle/hud/StoryShy.h"

#include "core/events/NotificationCenter.h"
#include "engine/scene/RectTransform.h"

REGISTER_COMPONENT(HeroListHolder)

constexpr float kSlideBackSeconds = 0.5f;

void StoryShy::OnCreate() {
    NotificationCenter::AddObserver({this, &StoryShy::StoryStarted}, "StoryStarted");
    NotificationCenter::AddObserver({this, &StoryShy::StoryFinished}, "StoryFinished");
}

void StoryShy::StoryStarted(const Notification&) {
    if (std::exchange(parked, true)) return;
    slide.Complete();
    gameObject().SetActive(false);
    originalX = rectTransform().anchoredPosition().x;
    transform().SetPosition({parkedX, transform().position().y, 0});
}

void StoryShy::StoryFinished(const Notification&) {
    if (!std::exchange(parked, false)) return;
    gameObject().SetActive(true);
    slide = Tween::AnchoredMoveX(rectTransform(), originalX, kSlideBackSeconds);
}
