#include "heroes/screens/rules/NuggetButtons.h"

#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/screens/rules/NewRulesMenu.h"
#include "heroes/wallet/InventoryManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(AddNuggetsButton)
REGISTER_COMPONENT(InstantLevelButton)
REGISTER_COMPONENT(BuyNuggetsButton)
REGISTER_ACTIONS(BuyNuggetsButton, BuyNuggets)
REGISTER_COMPONENT(RuleUnlockPrice)

namespace {

const Sprite* PaymentButtonSprite(std::string_view affordableLook, std::string_view itemId, int price) {
    const bool affordable = InventoryManager::instance()->CanPayCurrency(itemId, price);
    return Sprite::Get(affordable ? affordableLook : "cta_button_inactive");
}

}  // namespace

const Sprite* NuggetSprite(RuleCurrency currency) {
    const std::string itemId = currency == RuleCurrency::Nugget ? "Item_002_Nugget" : RuleCurrencyItem(currency);
    return SpriteManager::instance()->GetGeneralItemSprite(itemId);
}

void OfferSugarloafShop(Callback beforeShop) {
    PopupReferences::instance()->AskBefore(Locale::GetString("String_Not_Enough_Currency"),
                                           Locale::GetString("String_Not_Enough_Second_Currency"), [beforeShop] {
                                               beforeShop();
                                               BuyNuggetsButton::OpenSugarloafShop();
                                           });
}

void AddNuggetsButton::SetButtonValues(int nuggetsNo, RuleCurrency ruleCurrency) {
    nuggetsNo_ = nuggetsNo;
    buttonImage->SetSprite(PaymentButtonSprite("cta_button", RuleCurrencyItem(ruleCurrency), nuggetsNo));
    amountText->SetText(Utf8::ToUpper(Locale::GetString("String_zep_add", nuggetsNo)));
    SetNuggetsType(ruleCurrency);
}

void AddNuggetsButton::SetNuggetsType(RuleCurrency ruleCurrency) {
    nuggetImage->SetSprite(NuggetSprite(ruleCurrency));
}

void InstantLevelButton::SetButtonValues(int price) {
    price_ = price;
    priceText->SetText(std::to_string(price));
    buttonImage->SetSprite(PaymentButtonSprite("buy_button", ItemIds::kSugarloaf, price));
}

void BuyNuggetsButton::OpenSugarloafShop() {
    MarketShopMenu::instance()->OpenOn(ClientShopTab::SugarloafShop);
}

void BuyNuggetsButton::SetButtonValues(int nuggets, int sugarloafs) {
    if (std::exchange(nuggetsNo, nuggets) != nuggets) nuggetsText->SetText(fmt::format("+{}", nuggets));
    if (std::exchange(price, sugarloafs) != sugarloafs) priceText->SetText(std::to_string(sugarloafs));
}

void BuyNuggetsButton::BuyNuggets() {
    if (!InventoryManager::instance()->CanPayCurrency(ItemIds::kSugarloaf, price)) return OfferSugarloafShop();
    if (nuggetsNo < 2) return PerformPurchase();
    std::string question = Locale::GetString("String_Purchase_Confirmation_Msg");
    question = Strings::Replace(question, "[X]", std::to_string(price));
    question = Strings::Replace(question, "[Y]", Locale::GetString(ItemIds::kSugarloaf));
    PopupReferences::instance()->AskBefore(Locale::GetString("String_Purchase_Confirmation_Title"), question,
                                           {this, &BuyNuggetsButton::PerformPurchase});
}

void BuyNuggetsButton::PerformPurchase() {
    EventSystem::EndTaps();
    // A guild whose founding was in doubt may have been paid for under the question.
    if (!InventoryManager::instance()->PayCurrency(ItemIds::kSugarloaf, price)) return;
    InventoryWrapper wallet = InventoryManager::generalInventory();
    wallet.SetItem(ItemIds::kNugget, wallet.Item(ItemIds::kNugget) + nuggetsNo);
    GameStateManager::Instance()->RequestSave();
    AnalyticsManager::instance()->SendNuggetsPurchasedWithSugarloafs(nuggetsNo, price);
    NewRulesMenu::instance()->RefreshAllRuleTrees();
}

void RuleUnlockPrice::ShowSugarlofUnlockTag(int64_t price) {
    SetTagShown(true);
    PriceTextRef->SetText(NumberFormatter::FormatLong(price));
}

void RuleUnlockPrice::SetTagShown(bool shown) {
    SugarlofImageRef->gameObject().SetActive(shown);
    PriceTextRef->gameObject().SetActive(shown);
}
