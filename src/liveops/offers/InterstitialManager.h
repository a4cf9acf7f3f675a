#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(events)
class InterstitialManager : public LoomSingleton<InterstitialManager> {
public:
    void ShowInterstitial(bool force) {}
    void RefreshSaveData() {}
};
