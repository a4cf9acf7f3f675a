#pragma once

#include <optional>

#include "engine/scene/Component.h"

class BuyNuggetsButton;
class CurrencyHolder;
class ProgressBar;

// The panel under the rules: how far the next nugget has come, and two offers to buy some. While it is shown, each
// nugget is collected when it is complete.
class NuggetsGenerator : public Component {
public:
    void SetValues();

    FIELDS(buyNuggetsButton_CheapRef, buyNuggetsButton_ExpensiveRef, progressBarRef, currencyHolder)

private:
    void OnEnable() override { shownSeconds.reset(); }
    void OnStart() override;
    void OnUpdate() override { SetValues(); }

    Ref<BuyNuggetsButton> buyNuggetsButton_CheapRef;
    Ref<BuyNuggetsButton> buyNuggetsButton_ExpensiveRef;
    Ref<ProgressBar> progressBarRef;
    Ref<CurrencyHolder> currencyHolder;
    // The countdown that the gauge shows; negative when it says that it is full.
    std::optional<int64_t> shownSeconds;
};

// The panel under the guild's rules. Their nuggets have no generator, so it only counts them.
class GuildNuggetsGenerator : public Component {
public:
    void RefreshNuggetValues();

    FIELDS(silverCurrencyHolderRef, goldCurrencyHolderRef)

private:
    void OnEnable() override { RefreshNuggetValues(); }

    Ref<CurrencyHolder> silverCurrencyHolderRef;
    Ref<CurrencyHolder> goldCurrencyHolderRef;
};
