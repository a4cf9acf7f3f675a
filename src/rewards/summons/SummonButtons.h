#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;
class Label;
class Sprite;
class SummonData;

// The single and the ten pull button, which both pull views share.
class SummonButtons : public Component {
public:
    struct BuyButtonStruct {
        FIELDS(button, buttonImage, lipImage, price, currencyPriceText, currencySymbol, freeObject, nextFreeText,
               bubbleObject)

        Ref<Button> button;
        Ref<Image> buttonImage, lipImage, currencySymbol;
        Ref<Label> currencyPriceText, nextFreeText;
        Ref<GameObject> price, freeObject, bubbleObject;
    };

    void AddListener(Callback action, bool buyOne);
    void RemoveAllListener();
    void ShowContent(bool val) { gameObject().SetActive(val); }
    // They take no taps until they are back, about a second later: a player may still be tapping through the prizes.
    void FadeIn();
    void MakeButtonsInteractable(bool val);
    void MakeOneButtonInteractable(bool buyOne, bool val);
    void SetButtons(SummonData& data, bool primaryCurrency, const Sprite* currencySymbol);

    FIELDS(buyOneButton, buyTenButton)

private:
    BuyButtonStruct buyOneButton, buyTenButton;
};
