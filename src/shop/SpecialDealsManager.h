#pragma once

#include "engine/scene/Component.h"

// Pending(shop)
class SpecialDealsManager : public Component {};
