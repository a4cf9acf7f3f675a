#pragma once

#include "engine/base/Enum.h"
#include "publisher_sdk/Once.h"

ENUM(AuthorizationStatus, AuthorizationStatusNotDetermined, AuthorizationStatusRestricted, AuthorizationStatusDenied,
     AuthorizationStatusAuthorized);

// Whether the system lets adverts track the player. This platform has no such switch, so nobody is ever asked.
class IOSAppTrackingAuthController {
public:
    static AuthorizationStatus CurrentStatus() { return AuthorizationStatus::AuthorizationStatusAuthorized; }
    static Quillstone::Once<AuthorizationStatus>& RequestTrackingAuthorization();
    // Defines the messaging actions about tracking, which have nothing to do here.
    static void setup();

    static inline Event<AuthorizationStatus> StatusChanged;

private:
    static inline Quillstone::Once<AuthorizationStatus> _requesting;
};
