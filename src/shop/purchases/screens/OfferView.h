#pragma once

#include <optional>

#include "engine/time/TimeSpan.h"
#include "rewards/model/Reward.h"
#include "shop/purchases/IAPProduct.h"
#include "shop/purchases/screens/PurchaseWatcher.h"

class Button;
class Image;
class Label;
class RewardIcon;
class Sprite;

// What every screen that sells for money writes and does alike.
namespace Offers {

std::string ExtraValueText(float percent);
std::string StockText(int stock);
// "1:02:03:04" above a day, and else "02:03:04".
std::string ClockText(TimeSpan timeLeft);
// Puts the rewards from `first` on into the icons and hides those that are left over. Returns how many it filled.
int FillIcons(const List<Ref<RewardIcon>>& icons, const RewardList& rewards, int first = 0);
// Goes to the store behind the "connecting" popup, or shows the failure popup and returns false.
bool StartPurchase(const std::shared_ptr<IAPProduct>& product, TimeSpan timeLeft);

}  // namespace Offers

// The base of a card or panel that shows one offer's extra value, stock and price, and buys it.
class OfferView : public Component {
public:
    FIELDS(discountLabelRef, discountTextRef, stockInfoRef, stockTextRef, priceButtonRef, priceButtonValueTextRef,
           priceButtonImgRef, activeButtonImgRef, inactiveButtonImgRef)

protected:
    void ShowExtraValue(float percent);
    // An offer without a limit shows no stock.
    void ShowStock(std::optional<int> stock);
    void ShowPrice(std::string_view sku);
    void SetBuyable(bool buyable);

    void Buy(const std::shared_ptr<IAPProduct>& product, TimeSpan timeLeft);
    virtual void OnPurchaseEnded() {}

private:
    void OnOutcome(bool succeeded);

    Ref<GameObject> discountLabelRef, stockInfoRef;
    Ref<Label> discountTextRef, stockTextRef, priceButtonValueTextRef;
    Ref<Button> priceButtonRef;
    Ref<Image> priceButtonImgRef;
    const Sprite* activeButtonImgRef = nullptr;
    const Sprite* inactiveButtonImgRef = nullptr;
    PurchaseWatcher watcher;
};
