#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "engine/time/TimeSpan.h"

class Animator;
class Label;

// Shows the time that is left of a daily or tournament mission, and throbs through its last minutes.
class EventTimerGameplay : public Component {
public:
    FIELDS(content, timerText)

private:
    void OnCreate() override;
    void OnUpdate() override;
    void ShowTime(TimeSpan timeLeft);
    void SetFinishing(bool finishing);

    Ref<GameObject> content;
    Ref<Label> timerText;
    Ref<Animator> animator;
    // What the label shows.
    std::optional<TimeSpan> previousTimeLeft;
};
