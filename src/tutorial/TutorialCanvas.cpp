#include "tutorial/TutorialCanvas.h"

#include "engine/render/Screen.h"
#include "engine/scene/RectTransform.h"
#include "tutorial/FTUEui.h"
#include "tutorial/StoryMenu.h"

REGISTER_COMPONENT(TutorialCanvas)

std::optional<Vec2> TutorialCanvas::RequestedTap() {
    if (!exists()) return std::nullopt;
    for (const FTUEui* overlay : {instance()->scripted, instance()->hints}) {
        if (overlay->IsShowing() && overlay->IsWaitingForTap()) return Screen::size() / 2.f;
        if (const GameObject* target = overlay->pointedObject()) return target->rectTransform().WorldBounds().center();
    }
    if (StoryMenu::instance()->IsContentActive()) return Screen::size() / 2.f;
    return std::nullopt;
}

void TutorialCanvas::OnLateUpdate() {
    scripted->Present(true);
    hints->Present(!scripted->IsShowing());
}
