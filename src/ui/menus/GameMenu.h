#pragma once

#include "engine/scene/Component.h"

// The base of the small menus of a battle, whose step for each frame is their OnUpdate.
class GameMenu : public Component {};
