#include "ui/heroes/HeroTabEffectsManager.h"

#include "core/numbers/NumberFormatter.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(HeroTabEffectsManager)

namespace {

constexpr float kPowerCountSeconds = 1.4f;

}  // namespace

void HeroTabEffectsManager::UpdatePowerValue(int64_t currentValue, int64_t upgradeValue) {
    if (currentValue == upgradeValue) return;
    UpdateDone();
    powerValueText->SetColor(upgradeValue < currentValue ? flyingTextDecreaseColor : flyingTextIncreaseColor);
    const auto show = [this](int64_t value) { powerValueText->SetText(NumberFormatter::FormatLong(value)); };
    tween = Tween::Integer(this, currentValue, upgradeValue, kPowerCountSeconds, show)
                .SetEase(Ease::OutExpo)
                .OnComplete({this, &HeroTabEffectsManager::UpdateDone});
}

void HeroTabEffectsManager::UpdateDone() {
    tween.Kill();
    if (powerValueText) powerValueText->SetColor(Colors::kWhite);
}

void HeroTabEffectsManager::UpdateFlyingText(std::string_view val, GameObject& slot, AnimTypes type, bool positive) {
    std::erase_if(flyingTextsList, [](const Ref<FlyingText>& text) { return !text; });
    const Ref<FlyingText> text = Instantiate(flyingText, &slot);
    text->SetFlyingText(val, positive ? flyingTextIncreaseColor : flyingTextDecreaseColor, type, positive);
    flyingTextsList.push_back(text);
}

void HeroTabEffectsManager::StopEffects() {
    UpdateDone();
    for (const Ref<FlyingText>& text : flyingTextsList) {
        if (text) Destroy(text->gameObject());
    }
    flyingTextsList.clear();
}
