#pragma once

#include "engine/base/Enum.h"

// How far a provider has come with its social platform.
ENUM(PlatformLoginStatus, eNotInitialized = -1, ePlatformInitializing = 0, ePlatformInitialized = 10,
     ePlatformLoginInProgress = 20, ePlatformLoggedIn = 200);

// How far it has come with the hosted service.
ENUM(FirebaseLoginStatus, eNotInitialized = -1, NotLoggedIn = 10, LoginInStarted = 20, SocialCredentialsAccepted = 30,
     UserConflict = 50, LoginSuccessfullWithSocialCredential = 200);
