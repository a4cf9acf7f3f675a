#include "shop/bundles/screens/BundlePurchaseContent.h"

#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/Layout.h"
#include "shop/bundles/BundleModel.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(BundlePurchaseContent)
REGISTER_ACTIONS(BundlePurchaseContent, BuyBundle)

Vec2 BundlePurchaseContent::CellSizeFor(int itemCount) {
    switch (itemCount) {
        case 1:
        case 2: return {220, 220};
        case 3: return {160, 160};
        case 4: return {190, 140};
        case 5:
        case 6: return {130, 130};
        default: return {120, 120};
    }
}

void BundlePurchaseContent::UpdateContent(std::shared_ptr<BundleModel> model) {
    if (!model) return;
    bundleModel = std::move(model);
    bundleModel->SortRewardsBySlot();
    ShowExtraValue(bundleModel->discount);
    ResizeBundleContents(Offers::FillIcons(rewardIconListRef, bundleModel->rewards));
    ShowPrice(bundleModel->iapId());
    RefreshUiElements();
}

void BundlePurchaseContent::ResizeBundleContents(int itemCount) {
    gridLayoutGroup->SetCellSize(CellSizeFor(itemCount));
    Layout::RebuildNow(gridLayoutGroup->gameObject());
}

void BundlePurchaseContent::RefreshUiElements() {
    ShowStock(bundleModel->Stock());
    SetBuyable(!bundleModel->isConsumed() && bundleModel->TimeLeftToExpire() > TimeSpan());
}

void BundlePurchaseContent::BuyBundle() {
    // The button learns of a purchase only at the next tick, and a quick tap must not get past the limit.
    if (!bundleModel->isConsumed()) Buy(bundleModel->iapProduct, bundleModel->TimeLeftToExpire());
}
