#include "shop/deals/screens/DealPrefab.h"

#include "core/locale/Locale.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Templates.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "shop/deals/SpecialDealsManager.h"
#include "shop/purchases/screens/OfferView.h"
#include "shop/screens/MarketShopMenu.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(DealPrefab)
REGISTER_COMPONENT(SpecialDealPrefab)
REGISTER_COMPONENT(SpecialDealsButton)
REGISTER_ACTIONS(SpecialDealsButton, ShowDeals)

void DealPrefab::SetInStock(std::optional<int> stock) {
    inStock->gameObject().SetActive(stock.has_value());
    if (stock) inStock->SetText(StockLine(*stock));
}

std::string DealPrefab::StockLine(int stock) const {
    return fmt::format("{} : <color=#534900>{}</color>", Locale::GetString("String_in_stock"), stock);
}

void DealPrefab::SetExtraValue(int percent) {
    extraValueText->gameObject().SetActive(percent >= 1);
    extraValueText->SetText(Offers::ExtraValueText(static_cast<float>(percent)));
}

void DealPrefab::SetGoods(const RewardList& rewards, std::string_view price) {
    Offers::FillIcons(Templates::Locate("Rewards", gameObject()).GetComponentsInChildren<RewardIcon>(true), rewards);
    Templates::Locate("PriceHolder", gameObject()).GetComponentInChildren<Label>(true)->SetText(price);
}

void DealPrefab::AddPurchaseCallback(Callback purchase) {
    button->AddListener(std::move(purchase));
}

void DealPrefab::RemoveAllButtonListeners() {
    button->RemoveAllListeners();
}

std::string SpecialDealPrefab::StockLine(int stock) const {
    return Offers::StockText(stock);
}

void SpecialDealPrefab::SetTitleText(const std::string& title) {
    constexpr float kPlateMargin = 45;
    GameObject& plate = *titleText->gameObject().parent();
    plate.SetActive(!title.empty());
    titleText->SetText(Locale::StringExists(title) ? Locale::GetString(title) : title);
    plate.rectTransform().SetWidth(titleText->PreferredWidth() + kPlateMargin);
}

void SpecialDealPrefab::SetBgPattern(const Sprite* pattern) {
    bgPattern->SetSprite(pattern);
}

void SpecialDealsButton::SetSpecialDealsButton() {
    buttonTitle->SetText(Utf8::ToUpper(Locale::GetString("String_black_friday")));
    StartRoutine(CountDown());
}

Routine SpecialDealsButton::CountDown() {
    while (true) {
        timer->SetText(SpecialDealsManager::instance()->GetRemainingTime());
        co_await Seconds(1);
    }
}

void SpecialDealsButton::ShowDeals() {
    MarketShopMenu::instance()->ToggleContent();
}
