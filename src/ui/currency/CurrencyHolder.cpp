#include "ui/currency/CurrencyHolder.h"

#include "core/events/GlobalCallbacks.h"
#include "core/numbers/NumberFormatter.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "shop/screens/MarketShopMenu.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(CurrencyHolder)

void ShowBalance(std::string_view itemId, Image& icon, Label& amount) {
    icon.SetSprite(SpriteManager::instance()->GetGeneralItemSprite(itemId));
    amount.SetText(NumberFormatter::FormatLong(InventoryManager::instance()->generalInventory().Item(itemId)));
}

void CurrencyHolder::OnStart() {
    GlobalCallbacks::OnCurrencyChanged.Register(this, &CurrencyHolder::OnCurrencyChangedCB);
    if (!currency.empty()) Show();
}

void CurrencyHolder::UpdateCurrency(std::string_view newCurrency, Callback action) {
    if (!newCurrency.empty()) currency = newCurrency;
    isFrozen = false;
    Show();
    SetButton(std::move(action));
}

void CurrencyHolder::SetButton(Callback action) {
    if (!button) return;
    button->RemoveAllListeners();
    if (!action) return;
    button->AddListener(std::move(action));
    button->AddListener(this, &CurrencyHolder::OpenMenu);
}

void CurrencyHolder::OpenMenu() {
    MarketShopMenu::instance()->OpenOn(currency == ItemIds::kSugarloaf ? ClientShopTab::SugarloafShop
                                                                       : ClientShopTab::DealsShop);
}

void CurrencyHolder::OnCurrencyChangedCB(const CurrencyChange& change) {
    if (change.currencyId == currency && !isFrozen) Show();
}

void CurrencyHolder::Show() {
    ShowBalance(currency, *currencyImage, *currencyValue);
}
