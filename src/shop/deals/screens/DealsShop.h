#pragma once

#include "shop/IShopBase.h"
#include "shop/deals/DealModel.h"
#include "shop/purchases/screens/PurchaseWatcher.h"

class Button;
class DealPrefab;
class Label;
class Sprite;

// The deals with one tab for each type. The shop shows NewDealsShop in its place, and has no way into this one.
class DealsShop : public Component, public IShopBase {
public:
    void ShowContent() override;
    void HideContent() override;
    // Does nothing for a type without deals.
    void ShowDealsTab(DealModel::Type type);
    // The first type that has deals. With none, the screen closes.
    void ShowDefaultTab();
    void Refresh();
    void RefreshCountDown();
    void SpecialOfferExpire();
    void PurchaseDeal(const std::shared_ptr<IAPProduct>& product);

    FIELDS(content, dealsContent, specialDealsContent, dealsTitle, specialDealsTitle, dealsTimer, specialDealsTimer,
           selectedSprite, deselectedSprite, specialSelectedSprite, specialDeselectedSprite, tabButtons,
           specialDealsPatternSprite)

private:
    void OnCreate() override;
    void OnUpdate() override;
    void OnOutcome(bool succeeded);

    Button& TabButton(DealModel::Type type) const;
    void SetUpTab(DealModel::Type type);
    void LowerLabel(DealModel::Type type, bool lowered);
    void ShowTabsWithDeals();
    void SetUpCard(DealPrefab& card, const std::shared_ptr<IAPProduct>& product);
    static void CheckClaimBadge();

    Ref<GameObject> content, dealsContent, specialDealsContent;
    // Each title's parent is its holder.
    Ref<Label> dealsTitle, specialDealsTitle, dealsTimer, specialDealsTimer;
    const Sprite* selectedSprite = nullptr;
    const Sprite* deselectedSprite = nullptr;
    const Sprite* specialSelectedSprite = nullptr;
    const Sprite* specialDeselectedSprite = nullptr;
    // Special, daily, weekly, monthly. Each has an image, a pointer trigger and a label below it.
    List<Ref<Button>> tabButtons;
    List<const Sprite*> specialDealsPatternSprite;

    DealModel::Type showTabType = DealModel::Type::none;
    // Seconds.
    float refreshTimer = 1;
    int paternIndex = 0;
    Vec3 normalPositionText{0};
    PurchaseWatcher watcher;
};
