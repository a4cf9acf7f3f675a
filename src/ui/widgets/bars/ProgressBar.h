#pragma once

#include "ui/widgets/MultiGraphicElement.h"

class Image;
class Label;

// A bar whose fill eases to each new value.
class AnimatedFillBar : public MultiGraphicElement {
public:
    DERIVED_FIELDS(MultiGraphicElement, progressCurve, ProgressIncreaseAnimTime)

protected:
    // A hidden bar is set at once.
    void FillTo(Image& fill, float target);

    RoutineHandle TransitionBar;

private:
    Routine AnimateFill(Ref<Image> fill, float target);

    Curve progressCurve{Ease::OutQuad};
    float ProgressIncreaseAnimTime = 0.2f;
};

// A bar over a range of whole numbers, captioned "current/maximum".
class ProgressBar : public AnimatedFillBar {
public:
    int minValue() const { return minValue_; }
    int maxValue() const { return maxValue_; }
    int currentValue() const { return currentValue_; }
    int64_t absoluteMaxVal() const { return int64_t{maxValue_} - minValue_; }
    int64_t absoluteCurrentVal() const { return int64_t{currentValue_} - minValue_; }
    bool IsMaxed() const { return currentValue_ >= maxValue_; }

    // The range shows with the next value.
    void SetValueMin(int i_val) { minValue_ = i_val; }
    void SetValueMax(int i_val) { maxValue_ = i_val; }
    void SetValueCurrent(int i_val);
    void SetMaxValue() { SetValueCurrent(maxValue_); }

    void DisableText();
    void EnableText();
    void SetCustomTextColor(Color customColor);
    // Replaces the numbers for good.
    void SetCustomText(std::string_view customText);

    // In the world, and counted from 0 whatever the minimum; -1 stands for the current value.
    float GetAbsoluteXPositionForValue(int value = -1) const;

    DERIVED_FIELDS(AnimatedFillBar, Background, Text, minValue_, maxValue_, currentValue_)

private:
    void OnCreate() override;

    void UpdateVisual();

    // The fill.
    Ref<Image> Background;
    Ref<Label> Text;
    int minValue_ = 0;
    int maxValue_ = 0;
    int currentValue_ = 0;
    bool customTextSet = false;
};

// A bar in which each tier of values fills an equal share, however wide its range.
class ProgressBarMultiTier : public AnimatedFillBar {
public:
    // From `minVal` up to, but without, `maxVal`.
    struct Tier {
        FIELDS(minVal, maxVal)

        int minVal = 0;
        int maxVal = 0;
    };

    // Takes at least one tier, in any order.
    void Initialize(List<Tier> tiers);
    void SetCurrentValue(float currentValue);
    int maxValue() const { return progressTiers.count(); }

    DERIVED_FIELDS(AnimatedFillBar, progressTiers, background)

private:
    void OnCreate() override;

    float TiersFilledBy(float value) const;

    List<Tier> progressTiers;
    Ref<Image> background;
};
