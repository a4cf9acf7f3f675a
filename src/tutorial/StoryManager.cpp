#include "tutorial/StoryManager.h"

REGISTER_COMPONENT(StoryManager)
