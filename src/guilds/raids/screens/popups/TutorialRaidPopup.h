#pragma once

#include "ui/popups/BasePopup.h"

class Image;
class Label;
class Sprite;

class DescriptionTutorialText : public Component {
public:
    void SetupElement(std::string_view text);

    FIELDS(descriptionText)

private:
    Ref<Label> descriptionText;
};

class PageSymbolItem : public Component {
public:
    void SetupElement(bool active);

    FIELDS(symbolImage, activeSprite, inactiveSprite)

private:
    Ref<Image> symbolImage;
    const Sprite* activeSprite = nullptr;
    const Sprite* inactiveSprite = nullptr;
};

// How raids are played, page by page.
class TutorialRaidPopup : public BasePopup {
public:
    struct TutorialDescription {
        FIELDS(picture, titleTutorial, descriptionTutorialList)

        const Sprite* picture = nullptr;
        // Locale keys.
        std::string titleTutorial;
        List<std::string> descriptionTutorialList;
    };

    void SetupPopup() { SetupPage(0); }
    void ChangePage(int val);

    DERIVED_FIELDS(BasePopup, pageImage, titleTutorialText, descriptionTextHolder, descriptionTextItem,
                   pageBulletHolder, pageBulletItem, nextButton, backButton, activeSprite, inactiveSprite,
                   tutorialDescriptionList)

private:
    void CleanUp() override {}
    void SetupPage(int pageNumber);
    void SwitchPageIndicator(int pageNumber);
    void SwitchButtons(int pageNumber);

    Ref<Image> pageImage;
    Ref<Label> titleTutorialText;
    Ref<GameObject> descriptionTextHolder, descriptionTextItem, pageBulletHolder, pageBulletItem;
    Ref<Image> nextButton, backButton;
    const Sprite* activeSprite = nullptr;
    const Sprite* inactiveSprite = nullptr;
    List<TutorialDescription> tutorialDescriptionList;
    int currentPage = 0;
};
