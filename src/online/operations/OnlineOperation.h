#pragma once

#include "engine/routines/Task.h"

// One exchange with the game server that is made again and again.
class OnlineOperation {
public:
    virtual ~OnlineOperation() = default;

    // Answers whether it succeeded.
    virtual Task<bool> GvOnlineApiCall() = 0;
    // Makes the call after some seconds of game time.
    Task<bool> ScheduleCall(float delaySeconds) {
        if (delaySeconds > 0) co_await Seconds(delaySeconds);
        co_return co_await GvOnlineApiCall();
    }
    virtual void InitializeOperation() {}
};
