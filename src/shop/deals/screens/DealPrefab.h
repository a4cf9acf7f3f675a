#pragma once

#include "engine/scene/Component.h"
#include "rewards/model/Reward.h"

class Button;
class Image;
class Label;
class Sprite;

// A card of the tabbed deals screen. Its children "Rewards" and "PriceHolder" hold its icons and its price.
class DealPrefab : public Component {
public:
    void SetPurchasable(bool purchasable) { grayedOutMesh->SetActive(!purchasable); }
    // A deal without a limit shows no stock.
    void SetInStock(std::optional<int> stock);
    void SetExtraValue(int percent);
    void SetGoods(const RewardList& rewards, std::string_view price);
    void AddPurchaseCallback(Callback purchase);
    void RemoveAllButtonListeners();

    FIELDS(grayedOutMesh, inStock, button, extraValueText)

private:
    virtual std::string StockLine(int stock) const;

    Ref<GameObject> grayedOutMesh;
    Ref<Label> inStock, extraValueText;
    Ref<Button> button;
};

// The card of a special deal, with a title and a pattern behind it.
class SpecialDealPrefab : public DealPrefab {
public:
    void SetTitleText(const std::string& title);
    void SetBgPattern(const Sprite* pattern);

    DERIVED_FIELDS(DealPrefab, titleText, bgPattern)

private:
    std::string StockLine(int stock) const override;

    // Its parent is the plate that is fitted around it.
    Ref<Label> titleText;
    Ref<Image> bgPattern;
};

// The map's button of a seasonal sale.
class SpecialDealsButton : public Component {
public:
    void SetSpecialDealsButton();
    void ShowDeals();

    FIELDS(timer, buttonTitle)

private:
    Routine CountDown();

    Ref<Label> timer, buttonTitle;
};
