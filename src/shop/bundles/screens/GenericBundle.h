#pragma once

#include "core/enums/RewardType.h"
#include "shop/purchases/screens/PurchaseWatcher.h"
#include "ui/popups/BasePopup.h"

class BundleModel;
class Image;
class Label;

// A popup for a single bundle, which closes with the outcome of its purchase. No control opens it.
class GenericBundle : public BasePopup {
public:
    void SetBundle(std::shared_ptr<BundleModel> model);
    void BuyBundle();

    DERIVED_FIELDS(BasePopup, Title, rewardRows, discountText, purchaseLimit, expirationText, price, heroName,
                   heroDescription, weaponName, weaponDescription, bundleImage)

private:
    void OnEnable() override { watcher.Start({this, &GenericBundle::OnOutcome}); }
    void OnDisable() override { watcher.Stop(); }
    void OnUpdate() override { UpdateTimer(); }
    void CleanUp() override { watcher.Stop(); }
    void OnOutcome(bool succeeded);

    void UpdateRewards();
    void UpdateWeaponDetails();
    void UpdateHeroDetails();
    void UpdatePurchaseLimit();
    void UpdateTimer();

    Ref<Label> Title, discountText, purchaseLimit, expirationText, price;
    // Each holds reward icons.
    List<Ref<GameObject>> rewardRows;
    // A template may leave these out.
    Ref<Label> heroName, heroDescription, weaponName, weaponDescription;
    Ref<Image> bundleImage;
    std::shared_ptr<BundleModel> bundle;
    PurchaseWatcher watcher;
};
