#include "heroes/screens/page/HeroTabEffectsManager.h"

#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "engine/base/Random.h"
#include "engine/text/Label.h"
#include "engine/tween/Animator.h"
#include "tutorial/OnelinerManager.h"

REGISTER_COMPONENT(HeroTabEffectsManager)

namespace {

constexpr float kPowerCountSeconds = 1.4f;
// After the first line a hero keeps quiet for a random number of taps, from the one up to but not including the other.
constexpr int kFewestQuietTaps = 10;
constexpr int kMostQuietTaps = 20;

}  // namespace

void HeroTabEffectsManager::UpdatePowerValue(int64_t currentValue, int64_t upgradeValue) {
    if (currentValue == upgradeValue) return;
    UpdateDone();
    powerValueText->SetColor(upgradeValue < currentValue ? flyingTextDecreaseColor : flyingTextIncreaseColor);
    powerContainerAnimator->SetBool("Evolve", true);
    const auto show = [this](int64_t value) { powerValueText->SetText(NumberFormatter::FormatLong(value)); };
    tween = Tween::Integer(this, currentValue, upgradeValue, kPowerCountSeconds, show)
                .SetEase(Ease::OutExpo)
                .OnComplete({this, &HeroTabEffectsManager::UpdateDone});
}

void HeroTabEffectsManager::UpdateDone() {
    tween.Kill();
    if (powerContainerAnimator) powerContainerAnimator->SetBool("Evolve", false);
    if (powerValueText) powerValueText->SetColor(Colors::kWhite);
}

FlyingText& HeroTabEffectsManager::Launch(const Ref<FlyingText>& design, GameObject& from) {
    flyingTextsList.RemoveIf([](const Ref<FlyingText>& text) { return !text; });
    // Over the whole tab, so that it passes in front of the other slots.
    flyingTextsList.push_back(Instantiate(design, &gameObject()));
    FlyingText& text = *flyingTextsList.back();
    text.transform().SetPosition(Vec3(from.rectTransform().WorldBounds().center(), 0));
    return text;
}

void HeroTabEffectsManager::UpdateFlyingText(std::string_view val, GameObject& slot, AnimTypes type, bool positive) {
    Launch(flyingText, slot)
        .SetFlyingText(val, positive ? flyingTextIncreaseColor : flyingTextDecreaseColor, type, positive);
}

void HeroTabEffectsManager::UpdateBonusFlyingText(std::string_view val, GameObject& line) {
    Launch(bonusFlyingText, line).SetFlyingText(val, flyingTextIncreaseColor, AnimTypes::Up, true);
}

void HeroTabEffectsManager::ShowSpeechBubble(const std::string& heroId) {
    if (++numberOfShooting <= numberToShowBubbleSpeech) return;
    numberOfShooting = 0;
    numberToShowBubbleSpeech = Random::Range(kFewestQuietTaps, kMostQuietTaps);
    const auto lines = OnelinerManager::instance()->oneLiners.ValueOr(heroId);
    if (lines.empty()) return;
    speechBubbleText->SetText(Locale::GetString(Random::Pick(lines).id));
    speechBubbleObject->SetActive(true);
    tweenSpeech.Kill();
    tweenSpeech = Tween::Sequence(this)
                      .AppendWait(timeToShowSpeechBubble)
                      .OnComplete({this, &HeroTabEffectsManager::SpeechBubbleHide});
}

void HeroTabEffectsManager::SpeechBubbleHide() {
    tweenSpeech.Kill();
    if (speechBubbleObject) speechBubbleObject->SetActive(false);
}

void HeroTabEffectsManager::StopEffects() {
    UpdateDone();
    SpeechBubbleHide();
    for (const Ref<FlyingText>& text : flyingTextsList) {
        if (text) Destroy(text->gameObject());
    }
    flyingTextsList.clear();
}
