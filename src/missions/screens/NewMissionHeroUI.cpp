#include "missions/screens/NewMissionHeroUI.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"

REGISTER_COMPONENT(NewMissionHeroUI)

void NewMissionHeroUI::ResetAll() {
    ResetVisual();
    button->RemoveAllListeners();
    selected->gameObject().SetActive(false);
}

void NewMissionHeroUI::ResetVisual() {
    removeButton->RemoveAllListeners();
    for (Image* picture : {head, melee, ranged, special}) picture->SetColor({1, 1, 1, 0});
    removeButton->gameObject().parent()->SetActive(false);
}
