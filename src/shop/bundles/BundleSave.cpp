#include "engine/scene/Component.h"

// It holds nothing: what a player has done with the bundles is in the profile.
class BundleSave : public Component {};

REGISTER_COMPONENT(BundleSave)
