/*
 * Turns values into a filled share of a bar and eases the fill towards it. A new value ends in
 * FillTo, which drops the running animation and starts another from the fill shown at that moment.
 * ProgressBar measures its share from its minimum, while the tiered bar counts the tiers filled
 * and divides by their number, so it needs at least one tier before a value is set.
 */
#include "ui/widgets/bars/ProgressBar.h"

#include "engine/text/Format.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"

REGISTER_COMPONENT(ProgressBar)
REGISTER_COMPONENT(ProgressBarMultiTier)

void AnimatedFillBar::FillTo(Image& fill, float target) {
    // Stopped first, or two animations would write to the same fill.
    TransitionBar.Stop();
    if (!gameObject().activeInHierarchy()) return fill.SetFillAmount(target);
    // A task, so that a bar that is hidden on the way still arrives.
    TransitionBar = Tasks::Launch(AnimateFill(&fill, target), this);
}

Routine AnimatedFillBar::AnimateFill(Ref<Image> fill, float target) {
    const float start = fill->fillAmount();
    // A duration of 0 skips the loop, so nothing is divided by it and the fill is set at once
    // below.
    for (float time = 0; time < ProgressIncreaseAnimTime; time += Time::delta()) {
        fill->SetFillAmount(Math::Lerp(start, target, progressCurve.Evaluate(time / ProgressIncreaseAnimTime)));
        co_await EndOfFrame();
    }
    // The loop ends before it draws the full share, so the exact target is written here.
    fill->SetFillAmount(target);
}

void ProgressBar::OnCreate() {
    Background->SetFillAmount(0);
    // A custom text set before creation is kept.
    if (!customTextSet) Text->SetText("");
    SetGraphicElements({Background, Text});
    UpdateVisual();
}

void ProgressBar::SetValueCurrent(int i_val) {
    // The minimum is applied last, so it wins when the range is reversed: 4 with a minimum of 5
    // and a maximum of 3 gives 5.
    currentValue_ = std::max(std::min(i_val, maxValue_), minValue_);
    UpdateVisual();
}

void ProgressBar::UpdateVisual() {
    // A range without width would divide by zero, so fill and caption stay as they are.
    if (absoluteMaxVal() < 1) return TransitionBar.Stop();
    if (!customTextSet) Text->SetText(Format("{0}/{1}", currentValue_, maxValue_));
    // With a range of 10 to 30, a value of 15 fills 5 / 20 = 0.25.
    const float target = static_cast<float>(absoluteCurrentVal()) / static_cast<float>(absoluteMaxVal());
    // While the handle is set the fill jumps to the target, which leaves FillTo nothing to ease.
    if (TransitionBar || target <= 0) Background->SetFillAmount(target);
    // An empty bar rests, so that the value which follows it is animated.
    target > 0 ? FillTo(*Background, target) : TransitionBar.Stop();
}

void ProgressBar::DisableText() {
    Text->gameObject().SetActive(false);
    SetGraphicElements({Background});
}

void ProgressBar::EnableText() {
    Text->gameObject().SetActive(true);
    SetGraphicElements({Background, Text});
}

void ProgressBar::SetCustomTextColor(Color customColor) {
    Text->SetColor(customColor);
}

void ProgressBar::SetCustomText(std::string_view customText) {
    Text->SetText(customText);
    customTextSet = true;
}

float ProgressBar::GetAbsoluteXPositionForValue(int value) const {
    const auto corners = Background->rectTransform().WorldCorners();
    // As -1 asks for the current value, a real value of -1 cannot be looked up.
    const int shown = Math::Clamp(value == -1 ? currentValue_ : value, minValue_, maxValue_);
    return Math::LerpUnclamped(corners[0].x, corners[2].x,
                               maxValue_ == 0 ? 0 : static_cast<float>(shown) / static_cast<float>(maxValue_));
}

void ProgressBarMultiTier::OnCreate() {
    background->SetFillAmount(0);
    SetGraphicElements({background});
}

void ProgressBarMultiTier::Initialize(List<Tier> tiers) {
    progressTiers = std::move(tiers);
    // TiersFilledBy relies on this order: the last tier must end highest, and an index must equal
    // the number of tiers below.
    progressTiers.Sort([](const Tier& a, const Tier& b) { return a.maxVal < b.maxVal; });
    SetCurrentValue(0);
}

void ProgressBarMultiTier::SetCurrentValue(float currentValue) {
    FillTo(*background, TiersFilledBy(currentValue) / maxValue());
}

float ProgressBarMultiTier::TiersFilledBy(float value) const {
    // A tier excludes its own `maxVal`, so the end of the last one is caught here.
    if (value >= progressTiers.back().maxVal) return maxValue();
    const int index =
        progressTiers.FindIndex([&](const Tier& tier) { return tier.minVal <= value && value < tier.maxVal; });
    // With tiers 0-10 and 10-100, 55 lies halfway through the second: 1 + 45 / 90 = 1.5, which is
    // 0.75 of the bar. A value in no tier, such as one below the first, gives 0.
    return index < 0 ? 0 : index + Math::InverseLerp(progressTiers[index].minVal, progressTiers[index].maxVal, value);
}
