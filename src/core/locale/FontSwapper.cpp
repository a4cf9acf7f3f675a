/*
 * Switches a label between the normal and the Russian font of its pair whenever the language is
 * applied. Both swappers take their pair from LanguageSwapManager and do nothing while it has no
 * instance.
 */
#include "core/locale/FontSwapper.h"

#include "core/locale/Locale.h"
#include "engine/text/TextBlock.h"

REGISTER_COMPONENT(LanguageSwapManager)
REGISTER_COMPONENT(FontSwapper)
REGISTER_COMPONENT(ObjectFontSwapper)

namespace {

void SwapFont(GameObject& object, const Font* normal, const Font* russian) {
    TextBlock* label = object.FindComponent<TextBlock>();
    // Either font of the pair is accepted, so that the swap also works backwards; a label in a
    // third font is left alone.
    if (!label || (label->font() != normal && label->font() != russian)) return;
    label->SetFont(Locale::GetCurrentLocale() == Locale::kRussian ? russian : normal);
}

}  // namespace

void FontSwapper::ApplyLanguage() {
    if (const LanguageSwapManager* fonts = LanguageSwapManager::instance())
        SwapFont(gameObject(), fonts->normalTileFont, fonts->russianTitleFont);
}

void ObjectFontSwapper::ApplyLanguage() {
    if (const LanguageSwapManager* fonts = LanguageSwapManager::instance())
        SwapFont(gameObject(), fonts->normalGameFont, fonts->russianGameFont);
}
