#include "shop/screens/MarketShopButton.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "ui/widgets/buttons/TabButton.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(MarketShopButton)

void MarketShopButton::SetShop(std::string_view id, std::string_view name, const Sprite* logo) {
    shopId = id;
    shopNameRef->SetText(name);
    shopLogoRef->SetSprite(logo);
}

void MarketShopButton::SetButtonAction(Callback action) {
    gameObject().SetActive(static_cast<bool>(action));
    buttonRef->RemoveAllListeners();
    if (action) buttonRef->AddListener(std::move(action));
}

void MarketShopButton::SelectButton(bool selected) {
    oldSelectionChoice = selected;
    backgroundRef->SetSprite(selected ? selectedSprite : unselectedSprite);
    selectedMarkRef->SetActive(selected);
    selectedStateRef->SetButtonSelected(selected);
}

void MarketShopButton::SetGoldenButton() {
    backgroundRef->SetSprite(goldenSprite);
}
