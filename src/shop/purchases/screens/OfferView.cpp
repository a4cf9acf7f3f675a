#include "shop/purchases/screens/OfferView.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "shop/purchases/IAPManager.h"
#include "ui/widgets/RewardIcon.h"

std::string Offers::ExtraValueText(float percent) {
    return "+" + Locale::GetString("String_extra_value", percent);
}

std::string Offers::StockText(int stock) {
    return fmt::format("{}: {}", Locale::GetString("String_in_stock"), stock);
}

std::string Offers::ClockText(TimeSpan timeLeft) {
    if (timeLeft > TimeSpan::FromDays(1))
        return Format("{0}:{1:00}:{2:00}:{3:00}", timeLeft.days(), timeLeft.hours(), timeLeft.minutes(),
                      timeLeft.seconds());
    return Format("{0:00}:{1:00}:{2:00}", Math::TruncateToInt(timeLeft.totalHours()), timeLeft.minutes(),
                  timeLeft.seconds());
}

int Offers::FillIcons(const List<Ref<RewardIcon>>& icons, const RewardList& rewards, int first) {
    const int filled = std::clamp(rewards.count() - first, 0, icons.count());
    for (const Ref<RewardIcon>& icon : icons) icon->gameObject().SetActive(false);
    for (int i = 0; i < filled; ++i) {
        icons[i]->SetupRewardGraphicsOnEnable(rewards[first + i]);
        icons[i]->gameObject().SetActive(true);
    }
    return filled;
}

bool Offers::StartPurchase(const std::shared_ptr<IAPProduct>& product, TimeSpan timeLeft) {
    const Ref<IAPManager> store = IAPManager::instance();
    const bool hasEnded = timeLeft < TimeSpan::FromSeconds(1);
    if (hasEnded) store->ShowFailPopup();
    // A refusal explains itself.
    if (hasEnded || !store->PurchaseProduct(product)) return false;
    store->ShowPurchasePopup();
    return true;
}

void OfferView::ShowExtraValue(float percent) {
    discountLabelRef->SetActive(percent > 0);
    if (percent > 0) discountTextRef->SetText(Offers::ExtraValueText(percent));
}

void OfferView::ShowStock(std::optional<int> stock) {
    stockInfoRef->SetActive(stock.has_value());
    if (stock) stockTextRef->SetText(Offers::StockText(*stock));
}

void OfferView::ShowPrice(std::string_view sku) {
    priceButtonValueTextRef->SetText(IAPManager::instance()->PriceText(sku));
}

void OfferView::SetBuyable(bool buyable) {
    priceButtonImgRef->SetSprite(buyable ? activeButtonImgRef : inactiveButtonImgRef);
    priceButtonRef->SetInteractable(buyable);
}

void OfferView::Buy(const std::shared_ptr<IAPProduct>& product, TimeSpan timeLeft) {
    if (Offers::StartPurchase(product, timeLeft)) watcher.Start({this, &OfferView::OnOutcome});
}

void OfferView::OnOutcome(bool succeeded) {
    watcher.Stop();
    if (gameObject().activeInHierarchy()) PurchaseWatcher::ShowOutcome(succeeded);
    OnPurchaseEnded();
}
