#include "tutorial/TutorialCanvas.h"

#include "tutorial/FTUEui.h"

REGISTER_COMPONENT(TutorialCanvas)

void TutorialCanvas::OnLateUpdate() {
    scripted->Present(true);
    hints->Present(!scripted->IsShowing());
}
