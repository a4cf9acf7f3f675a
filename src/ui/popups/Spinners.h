#pragma once

#include <functional>

#include "engine/scene/Component.h"

// Waits behind the "please wait" popup, which shows only if there is something to wait for. It goes with the wait, also
// when the routine that awaits it is stopped.
namespace Spinners {

// False when the player gave up.
Task<bool> WaitOrCancel(std::function<bool()> isOver);

}  // namespace Spinners
