#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper;
class Image;
class Label;

// An announcement with a picture, two titles, a paragraph and a button. A kind supplies the texts.
class BigPopup_Base : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(BasePopup, headerTitleRef, bgImageRef, descriptionTitleRef, descriptionRef, goToButtonRef)

    Ref<Label> headerTitleRef;
    Ref<Image> bgImageRef;
    Ref<Label> descriptionTitleRef;
    Ref<Label> descriptionRef;
    Ref<ButtonWrapper> goToButtonRef;

protected:
    void CleanUp() override;

    virtual std::string headerTitleText() = 0;
    virtual std::string descriptionTitleText() = 0;
    virtual std::string description() = 0;
    virtual std::string goToButtonText();
    // The picture for `bgImageRef`, which the kind applies itself.
    virtual std::string bgName() = 0;
};
