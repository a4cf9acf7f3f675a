#include "ui/currency/OtherCurrencyPopupBehavior.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/widgets/Button.h"

REGISTER_COMPONENT(OtherCurrencyPopupBehavior)

void OtherCurrencyPopupBehavior::SetButtonPriceData(std::string_view title, std::string_view price,
                                                    const Sprite* sprite) {
    buttonTitle->SetText(title);
    firstCurrencyPrice->SetText(price);
    firstCurrencyImage->SetSprite(sprite);
    ShowSecondPrice(false);
}

void OtherCurrencyPopupBehavior::SetButtonSecondaryPriceData(std::string_view price, const Sprite* sprite) {
    secondCurrencyPrice->SetText(price);
    secondCurrencyImage->SetSprite(sprite);
    ShowSecondPrice(true);
}

void OtherCurrencyPopupBehavior::ShowSecondPrice(bool shown) {
    secondCurrencyPrice->gameObject().SetActive(shown);
    secondCurrencyImage->gameObject().SetActive(shown);
    separator->SetActive(shown);
    Layout::RebuildNow(*horizontalRectTransform);
}

void OtherCurrencyPopupBehavior::SetDescriptionNeedMoreAndCurencySymbol(std::string_view description,
                                                                        int64_t difference, const Sprite* sprite) {
    descriptionYouNeed->SetText(Locale::GetString(description, difference));
    currencySymbol->SetSprite(sprite);
}

void OtherCurrencyPopupBehavior::HideDescriptionNeedMore() {
    descriptionYouNeed->gameObject().SetActive(false);
}

void OtherCurrencyPopupBehavior::CleanUp() {
    buyWithCurrency->RemoveAllListeners();
}
