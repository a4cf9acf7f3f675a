#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;
class Label;
struct CurrencyChange;

// The counter of one currency. It follows the wallet, also while it is hidden.
class CurrencyHolder : public Component {
public:
    // An empty id keeps the currency. With an action, the button runs it and then opens the shop; without one it does
    // nothing.
    void UpdateCurrency(std::string_view newCurrency = "", Callback action = {});
    void SetButton(Callback action);
    // Until the next UpdateCurrency, shows nothing new: not a prize that the player is yet to see.
    void Freeze() { isFrozen = true; }
    void OpenMenu();

    FIELDS(currencyValue, currencyImage, button, currency)

private:
    void OnStart() override;

    void OnCurrencyChangedCB(const CurrencyChange& change);
    void Show();

    Ref<Label> currencyValue;
    Ref<Image> currencyImage;
    Ref<Button> button;
    std::string currency;
    bool isFrozen = false;
};

// Shows an item's picture and the player's balance of it.
void ShowBalance(std::string_view itemId, Image& icon, Label& amount);
