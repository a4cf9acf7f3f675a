#pragma once

#include "shop/bundles/BundlesManager.h"
#include "shop/deals/DealsManager.h"

class Button;
class Label;
class ShopCardSpecial;

// The row above a list of offers.
class ShopListHeader : public Component {
public:
    FIELDS(headerContentRef, timerText, headerButtonRef)

    Ref<GameObject> headerContentRef;
    Ref<Label> timerText;
    Ref<Button> headerButtonRef;
};

// The section with the deals of one type. It hides while it has none.
class RegularTab : public Component {
public:
    // Without `reset`, it only refreshes the stock and the timer.
    void UpdateContent(const DealsManager::Models& models, DealModel::Type type, bool reset);

    FIELDS(shopListHeaderRef, cardTemplate, shopCardItemsParent)

private:
    void Rebuild(const List<std::shared_ptr<DealModel>>& deals);
    void UpdateTimer(DealModel::Type type);

    Ref<ShopListHeader> shopListHeaderRef;
    Ref<GameObject> cardTemplate, shopCardItemsParent;
    // The header counts down to its end.
    std::shared_ptr<DealModel> referenceDealModel;
    bool resetShopNotificaion = false;
};

// The section with the bundles, as many as it has cards. It hides while it has none.
class SpecialTab : public Component {
public:
    // Without `reset`, it only refreshes the stock and the timers.
    void UpdateContent(const BundlesManager::Bundles& models, bool reset);

    FIELDS(shopCardSpecialList)

private:
    List<Ref<ShopCardSpecial>> shopCardSpecialList;
};
