#include "liveops/events/screens/NewEventPopup.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "missions/map/MapManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(NewEventPopup)

void NewEventPopup::SetupPopup(NewEventStartedType type, Delegate<void(NewEventStartedType)> function,
                               std::string_view title, std::string_view description, const Sprite* sprite) {
    MapManager::instance()->DisableControls(false);
    titleText->SetText(title);
    descriptionText->SetText(description);
    bgImage->SetSprite(sprite);
    takeMeThereButton->SetButtonText(Locale::GetString("String_Take_Me_There"));
    takeMeThereButton->SetActionCallback({this, [this, type, function] {
                                              DisableObject();
                                              function(type);
                                          }});
}

void NewEventPopup::CleanUp() {
    MapManager::instance()->EnableControls();
}
