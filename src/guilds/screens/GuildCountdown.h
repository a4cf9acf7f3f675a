#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

class Label;

// The time left of a donation run or a contest. It stops when it is hidden.
class GuildCountdown : public Component {
public:
    // `onEnd` runs once, a whole second after the end: at once if that has passed.
    void UpdateTime(DateTime end, Callback onEnd);

    FIELDS(timeLeftText, timeLeftValueText, waitForSec)

private:
    void OnUpdate() override;
    void OnDisable() override { candUpdateTime = false; }
    void Tick();

    Ref<Label> timeLeftText, timeLeftValueText;
    float waitForSec = 1;
    float elapsedTime = 0;
    bool candUpdateTime = false;
    DateTime endTime;
    Callback endAction;
};

// Whole seconds, and negative once the time is a second past.
int64_t WholeSecondsUntil(DateTime time);
