#include "tutorial/TutorialCanvas.h"

REGISTER_COMPONENT(TutorialCanvas)
