/*
 * Looks up the word for a rarity and can join it to its noun, wrapping only the rarity in a colour
 * tag.
 */
#include "core/util/RarityTexts.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"

std::string RarityTexts::Before(std::string_view kind, std::string_view rarity) {
    const std::string agreeing = fmt::format("{}_{}", rarity, kind);
    // "2Rare" with the kind "Weapon" tries the key "2Rare_Weapon" first, then plain "2Rare".
    return Locale::GetString(Locale::StringExists(agreeing) ? agreeing : rarity);
}

std::string RarityTexts::WithKind(std::string_view rarity, std::string_view kind) {
    return fmt::format("<color=#{}>{}</color> {}", CommonUtils::GetColorFromRarity(rarity).ToHex(),
                       Before(kind, rarity), Locale::GetString(kind));
}
