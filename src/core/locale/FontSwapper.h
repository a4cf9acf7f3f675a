#pragma once

#include "core/locale/LanguageListener.h"
#include "core/singletons/LoomSingleton.h"
#include "engine/text/Font.h"

// The fonts that labels switch between when the language becomes Russian, or stops being so. A label's outline and
// shadow are its own, and stay.
class LanguageSwapManager : public LoomSingleton<LanguageSwapManager> {
public:
    FIELDS(normalTileFont, russianTitleFont, normalGameFont, russianGameFont)

    const Font* normalTileFont = nullptr;
    const Font* russianTitleFont = nullptr;
    const Font* normalGameFont = nullptr;
    const Font* russianGameFont = nullptr;
};

// Gives a label set in the title font the one that suits the language.
class FontSwapper : public LanguageListener {
    void ApplyLanguage() override;
};

// The same for the game font, on labels in the world.
class ObjectFontSwapper : public LanguageListener {
    void ApplyLanguage() override;
};
