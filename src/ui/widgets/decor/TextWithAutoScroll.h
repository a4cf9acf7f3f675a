#pragma once

#include "engine/scene/Component.h"

class Label;
class ScrollView;

// A description that, when it is too long for its view, scrolls to its end and back by itself, with a pause at each.
class TextWithAutoScroll : public Component {
public:
    void SetText(std::string_view txt);
    void StopAnimation() { phase = Phase::Still; }
    void ResumeAnimation();

    FIELDS(scrollRect, description, timeToScroll, timeToWait)

private:
    enum class Phase { Still, Waiting, Scrolling };

    void OnUpdate() override;
    void OnDisable() override { StopAnimation(); }

    Ref<ScrollView> scrollRect;
    Ref<Label> description;
    float timeToScroll = 2;
    float timeToWait = 3;
    Phase phase = Phase::Still;
    // The share of the pause that has passed, or the scroll position.
    float val = 0;
    float goToVal = 1;
};
