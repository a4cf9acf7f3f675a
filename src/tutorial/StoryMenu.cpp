#include "tutorial/StoryMenu.h"

REGISTER_COMPONENT(StoryMenu)
