#include "liveops/events/EventsManager.h"

REGISTER_COMPONENT(EventsManager)
