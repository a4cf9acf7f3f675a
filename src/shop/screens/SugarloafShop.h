#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "shop/IShopBase.h"

class Button;
class IAPProduct;
struct Notification;

// The shop's page of premium currency: a card for each of the store's packs, and the way to the offerwall.
class SugarloafShop : public Component, public IShopBase {
public:
    void ShowContent() override;
    void HideContent() override { gameObject().SetActive(false); }
    void GoToCargo();

    FIELDS(shopObjectsList, cargoButton)

private:
    void OnCreate() override;

    void Refresh();
    void RefreshCargo();
    void FillCard(GameObject& card, const std::shared_ptr<IAPProduct>& pack);
    static void BuySugarloaf(const std::shared_ptr<IAPProduct>& pack);

    void IAPListReceived(const Notification&) { Refresh(); }
    void IapPurchaseSuccesfull(IAPProduct*);
    void IapPurchaseFailed(const Notification&);

    // The first label of a card is its amount. It also has a button, and a child "PriceHolder" with a label.
    List<Ref<GameObject>> shopObjectsList;
    Ref<Button> cargoButton;
    // By pack id.
    OrderedMap<std::string, Ref<GameObject>> shopObjectsDic;
};
