#pragma once

#include "online/operations/OnlineOperation.h"

// Tells the server the player's name, avatar and standing, which it shows to other players.
class UploadProfileOperation : public OnlineOperation {
public:
    // Whether everything that the profile is read from has been loaded.
    static bool CanRun();

    Task<bool> GvOnlineApiCall() override;
};
