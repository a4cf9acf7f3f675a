#pragma once

#include "engine/scene/Component.h"
#include "heroes/rules/Rule.h"

class Button;
class Image;
class Label;
class Sprite;

const Sprite* NuggetSprite(RuleCurrency currency);
// Says that the sugarloaves do not suffice, and offers the shop. `beforeShop` runs if the player takes the offer.
void OfferSugarloafShop(Callback beforeShop = {});

// Puts an amount of nuggets into a rule. The rule's popup answers its press.
class AddNuggetsButton : public Component {
public:
    void SetButtonValues(int nuggetsNo, RuleCurrency ruleCurrency);
    void SetNuggetsType(RuleCurrency ruleCurrency);
    int nuggetsNo() const { return nuggetsNo_; }

    FIELDS(amountText, buttonImage, nuggetImage, buttonRef)

    Ref<Button> buttonRef;

private:
    Ref<Label> amountText;
    Ref<Image> buttonImage;
    Ref<Image> nuggetImage;
    int nuggetsNo_ = 0;
};

// Completes a rule's level for sugarloaves. The rule's popup answers its press.
class InstantLevelButton : public Component {
public:
    void SetButtonValues(int price);
    int price() const { return price_; }

    FIELDS(priceText, buttonImage)

private:
    Ref<Label> priceText;
    Ref<Image> buttonImage;
    int price_ = 0;
};

// Sells nuggets for sugarloaves, and asks first when it is more than one.
class BuyNuggetsButton : public Component {
public:
    static void OpenSugarloafShop();

    void SetButtonValues(int nuggets, int sugarloafs);
    void BuyNuggets();
    // Does nothing when the wallet no longer holds the price.
    void PerformPurchase();

    FIELDS(nuggetsText, priceText)

private:
    Ref<Label> nuggetsText;
    Ref<Label> priceText;
    int nuggetsNo = 0;
    int price = 0;
};

// A price tag in sugarloaves, which is blank until it is given a price.
class RuleUnlockPrice : public Component {
public:
    void ShowSugarlofUnlockTag(int64_t price);

    FIELDS(SugarlofImageRef, PriceTextRef)

private:
    void OnEnable() override { SetTagShown(false); }
    void SetTagShown(bool shown);

    Ref<Image> SugarlofImageRef;
    Ref<Label> PriceTextRef;
};
