/*
 * Draws the cards for single deals and for bundles and starts their purchases. UpdateContent with
 * a model stores and draws it, then updates what changes with time; with null it does only the
 * second part, for the model already held. A card that ends up without a model hides itself and
 * returns false, so its caller can offer it something else.
 */
#include "shop/deals/screens/ShopCards.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "rewards/chests/ChestsManager.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/deals/DealModel.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(ShopCardRegular)
REGISTER_ACTIONS(ShopCardRegular, PurchaseDeal)
REGISTER_COMPONENT(ShopCardSpecial)
REGISTER_ACTIONS(ShopCardSpecial, BuyBundle, ShowDetails)

bool ShopCardRegular::UpdateContent(std::shared_ptr<DealModel> model) {
    if (model) {
        dealModel = std::move(model);
        // A deal without a preview can't be shown, so it is dropped and the card hides.
        if (!Draw()) dealModel = nullptr;
    }
    if (dealModel) UpdatePurchase();
    gameObject().SetActive(dealModel != nullptr);
    return dealModel != nullptr;
}

bool ShopCardRegular::Draw() {
    // Called for a new model only, so the previewed icons don't change at every tick.
    RewardList preview = ChestsManager::instance()->RandomPreviewChestContents(dealModel->Id).value_or(RewardList());
    if (preview.empty()) return false;
    std::ranges::stable_sort(preview, {}, &Reward::slot);
    const IAPProduct& product = *dealModel->iapProduct;
    backgroundImageRef->SetSprite(SpriteManager::instance()->GetStoreItemBgSprite(ItemRarity::Common));
    dealTitleRef->SetText(product.reffrenceName);
    Offers::FillIcons(rewardIconListRef, preview);
    ShowExtraValue(static_cast<float>(product.prettyExtraValue));
    ShowPrice(product.simpleID);
    return true;
}

void ShopCardRegular::UpdatePurchase() {
    // OnPurchaseEnded also leads here, and the card may hold no deal by then.
    if (!dealModel) return;
    const IAPProduct& product = *dealModel->iapProduct;
    ShowStock(product.Stock());
    SetBuyable(product.CanBePurchased());
    blockPurchaseImgRef->SetActive(!product.CanBePurchased());
}

void ShopCardRegular::PurchaseDeal() {
    // Checked again at the press, since the button's state dates from the last update. A deal must
    // be held, which is so while the card shows.
    if (dealModel->iapProduct->CanBePurchased()) Buy(dealModel->iapProduct, dealModel->TimeLeftToExpire());
}

bool ShopCardSpecial::UpdateContent(std::shared_ptr<BundleModel> model) {
    if (model) {
        // A bundle without rewards counts as none. Draw relies on this, as it needs at least one
        // reward to feature.
        bundleModel = model->rewards.empty() ? nullptr : std::move(model);
        if (bundleModel) Draw();
    }
    if (bundleModel) UpdateStockAndTime();
    gameObject().SetActive(bundleModel != nullptr);
    return bundleModel != nullptr;
}

void ShopCardSpecial::Draw() {
    // Sorted before the copy below, because the featured rewards are the first ones in the list.
    bundleModel->SortRewardsBySlot();
    dealTitleRef->SetText(bundleModel->bundleTitle());
    ShowExtraValue(bundleModel->discount);
    ShowPrice(bundleModel->iapId());

    RewardList featured = bundleModel->rewards;
    // At least one reward is featured and at most all: with 4 rewards, 0 becomes 1 and 7 becomes
    // 4.
    featured.resize(std::clamp(bundleModel->featuredItems, 1, featured.count()));
    Offers::FillIcons(secondRewardIconListRef, bundleModel->rewards,
                      Offers::FillIcons(mainRewardIconListRef, featured));
}

void ShopCardSpecial::UpdateStockAndTime() {
    // A consumed bundle is treated as one with no time left, so the one test for onSale covers
    // both cases.
    const TimeSpan timeLeft = bundleModel->isConsumed() ? TimeSpan() : bundleModel->TimeLeftToExpire();
    const bool onSale = timeLeft > TimeSpan();
    // The picture may have been downloaded since the card was drawn.
    backgroundImageRef->SetSprite(bundleModel->Background());
    ShowStock(bundleModel->Stock());
    SetBuyable(onSale);
    popupDetailsButton->SetInteractable(onSale);
    blockPurchaseImgRef->SetActive(!onSale);
    timeTextRef->SetText(TimerUtility::FormatTimeInterval(timeLeft));
}

void ShopCardSpecial::BuyBundle() {
    // As on the bundle's own page: the button learns of a purchase only at the next tick.
    if (!bundleModel->isConsumed()) Buy(bundleModel->iapProduct, bundleModel->TimeLeftToExpire());
}

void ShopCardSpecial::ShowDetails() {
    BundlesManager::instance()->ShowBundleDetailsPopup(bundleModel->bundleId);
}
