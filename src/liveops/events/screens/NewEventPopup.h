#pragma once

#include "liveops/events/NewEventsPopupManager.h"
#include "ui/popups/BasePopup.h"

class ButtonWrapper;
class Image;
class Label;

// The news that something has begun on the map, with a button that leads there.
class NewEventPopup : public BasePopup {
public:
    void SetupPopup(NewEventStartedType type, Delegate<void(NewEventStartedType)> function, std::string_view title,
                    std::string_view description, const Sprite* sprite);

    DERIVED_FIELDS(BasePopup, titleText, descriptionText, takeMeThereButton, bgImage)

private:
    void CleanUp() override;

    Ref<Label> titleText, descriptionText;
    Ref<ButtonWrapper> takeMeThereButton;
    Ref<Image> bgImage;
};
