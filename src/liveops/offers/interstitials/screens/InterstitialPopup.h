#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Image;
class InterstitialModel;
class Label;

// Shows one promotion. One with a target has a button that leads there; another may have a line in its place.
class InterstitialPopup : public BasePopup {
public:
    void SetPopup(const InterstitialModel& model);
    void ActionButtonPressed();

    DERIVED_FIELDS(BasePopup, actionButton, titleText, eventNameText, descriptionText, ctaText, item1Text, item2Text,
                   item3Text, bgImage, transparentBg)

private:
    void OnShowAnimationFinished() override;
    void CleanUp() override;
    void FitBulletPanel();

    Ref<ButtonWrapper_UI2> actionButton;
    Ref<Label> titleText, eventNameText, descriptionText, ctaText, item1Text, item2Text, item3Text;
    Ref<Image> bgImage;
    // Behind the bullet lines.
    Ref<RectTransform> transparentBg;

    std::string deeplink;
    bool enableMapControls = false;
};
