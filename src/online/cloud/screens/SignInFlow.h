#pragma once

#include "engine/routines/Task.h"
#include "online/hosted/LoginType.h"

// What every way into a sign-in shares.
namespace SignInFlow {

// Answers true, and tells the player, when the server is out of reach.
bool RefuseIfOffline(LoginType provider);
// Signs in behind a blocking popup, and ends with that. It goes on even if the screen that asked for it does not.
RoutineHandle Start(LoginType provider);

}  // namespace SignInFlow
