#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

class Label;

// Counts down to the end of the week whenever its page shows.
class CruxTimeLeft : public Component {
public:
    // Without a time it shows nothing.
    void TrackExpireTime(std::optional<DateTime> end);

    FIELDS(timer)

private:
    void OnEnable() override { TrackExpireTime(expireTime); }
    Routine RefreshExpireTime();

    Ref<Label> timer;
    std::optional<DateTime> expireTime;
    RoutineHandle refreshExpireTimeRoutine;
};
