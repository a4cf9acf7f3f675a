#include "liveops/events/EventCompleteWindow.h"

REGISTER_COMPONENT(EventCompleteWindow)
