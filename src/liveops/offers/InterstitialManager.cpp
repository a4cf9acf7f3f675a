#include "liveops/offers/InterstitialManager.h"

REGISTER_COMPONENT(InterstitialManager)
