#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(OnlineManager)
