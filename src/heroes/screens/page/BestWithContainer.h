#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/events/PointerHandlers.h"
#include "ui/tooltips/TooltipTexts.h"

class Image;
class Label;
class ScrollView;
class Sprite;
enum class RewardType;

// One partner in the strip.
class BestWithObject : public Component {
public:
    void Setup(const Sprite* sprite, std::string_view message, BestWithType bestWithType);

    FIELDS(weaponTrinketImage, heroImage, title)

private:
    Ref<Image> weaponTrinketImage, heroImage;
    Ref<Label> title;
};

// The gear that works best with a hero, or the hero who works best with a piece of gear. It slides from one entry to
// the next by itself, and waits while it is held. It sits on its scroll view's object, to hear the same drags.
class BestWithContainer : public Component, public PressHandler, public DragHandler {
public:
    // Any other type, and any unknown id, leave the strip empty.
    void SetupBestWith(RewardType rewardType, const std::string& itemId);

    void OnPointerDown(const PointerEvent&) override { autoScroll = false; }
    void OnPointerUp(const PointerEvent&) override { Resume(); }
    bool AcceptsDrag(const PointerEvent&) const override { return lastStop > 0; }
    void OnBeginDrag(const PointerEvent&) override { autoScroll = false; }
    void OnEndDrag(const PointerEvent&) override { Resume(); }

    FIELDS(bestWithContent, bestWithObject, scrollRect, autoScrollSpeed, waitTimeBeforeAutoScroll)

private:
    void OnUpdate() override;
    void Resume();
    float scrollTarget() const { return static_cast<float>(nextStop) / static_cast<float>(lastStop); }

    Ref<GameObject> bestWithContent, bestWithObject;
    Ref<ScrollView> scrollRect;
    // Seconds from one entry to the next.
    float autoScrollSpeed = 10;
    float waitTimeBeforeAutoScroll = 2;

    bool autoScroll = false;
    // There is a stop for each entry, counted from 0.
    int nextStop = 0;
    int lastStop = 0;
    // The scroll position.
    float value = 0;
    float cachedWaitTime = 0;
};
