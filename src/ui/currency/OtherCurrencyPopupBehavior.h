#pragma once

#include "ui/popups/BasePopup.h"

class Image;
class Label;
class Sprite;

// Offers to pay in another currency, with one or two prices on its button.
class OtherCurrencyPopupBehavior : public BasePopup {
public:
    // Hides the second price.
    void SetButtonPriceData(std::string_view title, std::string_view price, const Sprite* sprite);
    void SetButtonSecondaryPriceData(std::string_view price, const Sprite* sprite);
    // `description` is a key, whose text takes the missing amount.
    void SetDescriptionNeedMoreAndCurencySymbol(std::string_view description, int64_t difference, const Sprite* sprite);
    void HideDescriptionNeedMore();

    DERIVED_FIELDS(BasePopup, Title, Description, descriptionYouNeed, currencySymbol, buyWithCurrency, buttonTitle,
                   firstCurrencyPrice, firstCurrencyImage, secondCurrencyPrice, secondCurrencyImage, separator,
                   horizontalRectTransform)

    Ref<Label> Title;
    Ref<Label> Description;
    Ref<Button> buyWithCurrency;

private:
    void CleanUp() override;

    void ShowSecondPrice(bool shown);

    Ref<Label> descriptionYouNeed;
    Ref<Image> currencySymbol;
    Ref<Label> buttonTitle;
    Ref<Label> firstCurrencyPrice;
    Ref<Image> firstCurrencyImage;
    Ref<Label> secondCurrencyPrice;
    Ref<Image> secondCurrencyImage;
    Ref<GameObject> separator;
    Ref<GameObject> horizontalRectTransform;
};
