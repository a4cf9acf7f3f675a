#pragma once

#include "shop/purchases/screens/OfferView.h"

class BundleModel;
class GridLayout;

// The lower half of a bundle's details: its rewards, its stock and its buy button.
class BundlePurchaseContent : public OfferView {
public:
    static Vec2 CellSizeFor(int itemCount);

    void UpdateContent(std::shared_ptr<BundleModel> model);
    void RefreshUiElements();
    void BuyBundle();

    DERIVED_FIELDS(OfferView, gridLayoutGroup, rewardIconListRef)

private:
    void ResizeBundleContents(int itemCount);

    Ref<GridLayout> gridLayoutGroup;
    List<Ref<RewardIcon>> rewardIconListRef;
    std::shared_ptr<BundleModel> bundleModel;
};
