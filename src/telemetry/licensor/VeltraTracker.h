#pragma once

#include <string>

#include "publisher_sdk/Once.h"

namespace Quillstone {
struct TrackedEvent;
}

// Passes the install's attribution and three of the publisher's events on to the licensor's kit, which it starts once
// the player has consented. Every start-up makes a tracker, but the process has one subscription and one kit.
class VeltraTracker {
public:
    VeltraTracker();

    void Initialize(const std::string& userId);

private:
    // Everything for the licensor waits for it.
    static Quillstone::Once<>& Initialized();

    static void OnEventTracked(const Quillstone::TrackedEvent& event);
};
