#pragma once

#include "engine/base/Fields.h"

// The palette of the controls whose colour follows their state.
struct UITheme {
    struct BaseColors {
        FIELDS(buttonNormal, buttonDisabled, buttonClaim, buttonLevelUp, facebookColor, heroGameplayBackground,
               heroGameplayCostNormal, heroGameplayCostLevelup, heroGameplayCostDisabled)

        Color buttonNormal, buttonDisabled, buttonClaim, buttonLevelUp, facebookColor;
        Color heroGameplayBackground, heroGameplayCostNormal, heroGameplayCostLevelup, heroGameplayCostDisabled;
    };
    struct TextColors {
        FIELDS(buttonNormalText, buttonDisabledText, buttonClaimText, buttonLevelUpText)

        Color buttonNormalText, buttonDisabledText, buttonClaimText, buttonLevelUpText;
    };

    FIELDS(baseColors, textColors)

    BaseColors baseColors;
    TextColors textColors;
};

// The current palette, read from assets/Themes/ThemeManager.xml when first needed.
class ThemeManager {
public:
    static ThemeManager& Instance();
    // By the names of the palette's fields, as ("baseColors", "buttonClaim"). Throws for an unknown one.
    static Color GetColor(std::string_view category, std::string_view color);
    // Colours every AutoColorImage and AutoColorText anew.
    void ColorChanged();

    FIELDS(currentTheme)

    UITheme currentTheme;
};
