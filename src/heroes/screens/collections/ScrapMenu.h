#pragma once

#include "engine/scene/Component.h"
#include "rewards/model/Reward.h"

class Button;
class Image;
class Label;

// The refund in one currency. A tap explains it.
class ScrapItem : public Component {
public:
    void Show(RewardType type, const std::string& currency, int64_t amount);

    FIELDS(scrapImage, scrapText, button)

private:
    Ref<Image> scrapImage;
    Ref<Label> scrapText;
    Ref<Button> button;
};

// The panel under a collection in scrap mode: what the marked gear would pay, and the buttons that decide.
class ScrapMenu : public Component {
public:
    void ShowContent(bool val);
    void UpdateSelectedText(std::string_view val);
    void HideItems();
    // Fills the next entry, if one is left.
    void UpdateItem(RewardType type, const std::string& currency, int64_t amount);

    FIELDS(scrapItems, scrapButton, cancelButton, selectedTextValue)

    Event<> confirmed;
    Event<> cancelled;

private:
    void OnCreate() override;

    List<Ref<ScrapItem>> scrapItems;
    Ref<Button> scrapButton;
    Ref<Button> cancelButton;
    Ref<Label> selectedTextValue;
    int itemsActive = 0;
};
