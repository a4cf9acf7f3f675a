#pragma once

#include <string>
#include <string_view>

// Rarities in the player's language. `kind` is the text key of the noun that follows, with which some languages make
// the rarity agree.
namespace RarityTexts {

std::string Before(std::string_view kind, std::string_view rarity);
// "Rare Weapon", with the rarity in its colour.
std::string WithKind(std::string_view rarity, std::string_view kind);

}  // namespace RarityTexts
