#pragma once

#include <memory>

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

class Button;
class Image;
class Label;
class Reward;
class RewardIcon;
class Sprite;
struct MarketItem;
namespace Markets {
class SlotModel;
}

// The card of one slot: its reward, its stock and the button that buys it.
class MarketShopItem : public Component {
public:
    void SetServerItemInfo(std::shared_ptr<Markets::SlotModel> slot);
    // For the markets that are drawn on the device. Without `buy` the card only shows the item.
    void SetDrawnItem(const MarketItem& item, Callback buy);

    FIELDS(rewardIconRef, nameTextRef, inStockTextRef, finishedCheckMarkRef, priceButtonRef, priceButtonImageRef,
           buttonImage_regular_Ref, buttonImage_glossy_Ref, buttonImage_inactive_Ref, buttonImage_ad_Ref, labelTextRef,
           labelImageRef, priceButtonMaterial)

private:
    void OnUpdate() override;

    void Buy();
    void UpdateServerItemInfo();
    void UpdateAdItem();
    void UpdateFreeItem();
    void UpdateRegularItem();
    void UpdateWatchAd();
    void UpdateAdTimer();
    Routine RefreshAdItem();

    void ShowReward(const std::shared_ptr<Reward>& reward);
    void ShowButton(const Sprite* background);
    // Without a picture's name there is only the text.
    void ShowPrice(std::string_view text, std::string_view pictureName = "");
    void ShowStock();

    Ref<RewardIcon> rewardIconRef;
    Ref<Label> nameTextRef;
    Ref<Label> inStockTextRef;
    Ref<GameObject> finishedCheckMarkRef;
    Ref<Button> priceButtonRef;
    Ref<Image> priceButtonImageRef;
    const Sprite* buttonImage_regular_Ref = nullptr;
    const Sprite* buttonImage_glossy_Ref = nullptr;
    const Sprite* buttonImage_inactive_Ref = nullptr;
    const Sprite* buttonImage_ad_Ref = nullptr;
    Ref<Label> labelTextRef;
    Ref<Image> labelImageRef;
    Material priceButtonMaterial;
    std::shared_ptr<Markets::SlotModel> slotModel;
    RoutineHandle adRefresher;
};
