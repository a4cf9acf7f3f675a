#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "publisher_sdk/IAnalytics.h"

// Pending(analytics)
class AnalyticsManager : public LoomSingleton<AnalyticsManager> {
public:
    bool ResetBehaviour() override { return false; }

    static void LogEvent(const Quillstone::TrackedEvent& event) {}
    static void SendLeanplumStartedEvent(bool success) {}
    void SendAdFillEvent(bool filled, std::string_view placement) {}
    void SendLegalScreenShownEvent() {}
    void SendLegalAcceptTapToContinueConsentEvent() {}

    bool rateGamePromptShown = false;
    bool trackingPopupAccepted = false;
    int trackingPopupShownNbTimes = 0;
    DateTime trackingPopupLastShown;

private:
    void OnCreate() override;
};
