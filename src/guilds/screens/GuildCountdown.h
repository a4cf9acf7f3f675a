#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

class Label;

// The time left of a donation run, a contest or a raid. It stops when it is hidden.
class GuildCountdown : public Component {
public:
    // `onEnd` runs once, a whole second after the end: at once if that has passed.
    void UpdateTime(DateTime end, Callback onEnd);
    // Stands still, for something that has not begun.
    void ShowDuration(std::string_view captionKey, int64_t seconds);

    FIELDS(timeLeftText, timeLeftValueText, waitForSec, formatWithDays)

private:
    void OnUpdate() override;
    void OnDisable() override { candUpdateTime = false; }
    void Tick();

    Ref<Label> timeLeftText, timeLeftValueText;
    float waitForSec = 1;
    bool formatWithDays = true;
    float elapsedTime = 0;
    bool candUpdateTime = false;
    DateTime endTime;
    Callback endAction;
};

// Whole seconds, and negative once the time is a second past.
int64_t WholeSecondsUntil(DateTime time);
