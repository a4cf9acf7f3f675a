#pragma once

#include "core/singletons/LoomSingleton.h"
#include "telemetry/licensor/VeltraTracker.h"

class IAPManager;

// Starts the publisher's layer during loading, as soon as the save has given the player's id, and then whatever waits
// for that layer: store purchases, the licensor's tracker and local notifications.
class GameSDKManager : public LoomSingleton<GameSDKManager> {
public:
    FIELDS(ipManager, quillStoneSDK, veltraSDK)

    bool qsSDKInitializedStarted = false;
    bool qsSdkInitCompleted = false;

private:
    void OnCreate() override;

    Routine LoadSdkDefered();
    void WatchMessagingService();
    void InitSDKCallbacks();
    void InitQSSDK();
    void InitVeltraSDK();
    void InitLocalNotifications();

    Ref<IAPManager> ipManager;
    bool quillStoneSDK = true;
    bool veltraSDK = true;
    std::optional<VeltraTracker> veltraSDKTracker;
};
