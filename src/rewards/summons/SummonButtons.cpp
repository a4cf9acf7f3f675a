#include "rewards/summons/SummonButtons.h"

#include "core/locale/Locale.h"
#include "engine/render/Sprite.h"
#include "engine/text/Label.h"
#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "rewards/summons/SummonData.h"

REGISTER_COMPONENT(SummonButtons)

namespace {

constexpr float kSecondsAway = 0.7f;
constexpr float kFadeSeconds = 0.25f;

}  // namespace

void SummonButtons::AddListener(Callback action, bool buyOne) {
    (buyOne ? buyOneButton : buyTenButton).button->AddListener(std::move(action));
}

void SummonButtons::RemoveAllListener() {
    for (const Ref<Button>& button : {buyOneButton.button, buyTenButton.button}) {
        if (button) button->RemoveAllListeners();
    }
}

void SummonButtons::FadeIn() {
    const Ref<CanvasGroup> group = GetComponent<CanvasGroup>();
    group->SetAlpha(0);
    group->SetInteractable(false);
    Tween::Fade(group, 1, kFadeSeconds).SetDelay(kSecondsAway).OnComplete([group] { group->SetInteractable(true); });
}

void SummonButtons::MakeButtonsInteractable(bool val) {
    MakeOneButtonInteractable(true, val);
    MakeOneButtonInteractable(false, val);
}

void SummonButtons::MakeOneButtonInteractable(bool buyOne, bool val) {
    (buyOne ? buyOneButton : buyTenButton).button->SetInteractable(val);
}

void SummonButtons::SetButtons(SummonData& data, bool primaryCurrency, const Sprite* currencySymbol) {
    const auto showPrice = [&](const BuyButtonStruct& button, const ChestData& chest) {
        button.currencySymbol->SetSprite(currencySymbol);
        button.currencyPriceText->SetText(std::to_string(primaryCurrency ? chest.C1_Price : chest.C2_Price));
    };
    showPrice(buyOneButton, data.chest1);
    showPrice(buyTenButton, data.chest10);

    const bool isFree = data.IsDailyFree();
    buyOneButton.price->SetActive(!isFree);
    buyOneButton.freeObject->SetActive(isFree);
    buyOneButton.buttonImage->SetSprite(Sprite::Get(isFree ? "button_green_face" : "button_gold_face"));
    buyOneButton.lipImage->SetSprite(Sprite::Get(isFree ? "button_green_lip" : "button_gold_lip"));
    buyOneButton.nextFreeText->SetText(data.HasFreeField() && !isFree
                                           ? fmt::format("{} <color=yellow>{}</color>",
                                                         Locale::GetString("String_Next_Free_In"),
                                                         data.FormatRemainingFree())
                                           : "");
    buyTenButton.nextFreeText->SetText(data.desc_10x);
    buyTenButton.bubbleObject->SetActive(data.HasTenPullBalance());
}
