#pragma once

#include "engine/scene/Component.h"

// A base for small menus of a battle, whose step for each frame is their OnUpdate. Nothing derives from it yet: the one
// such menu, WaveDisplayMenu, is a singleton and has that step from there.
class GameMenu : public Component {};
