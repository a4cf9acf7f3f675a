#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

// A character of a text, with what the tags around it ask for.
struct StyledCharacter {
    static constexpr int kNoSprite = -1;

    char32_t codePoint = 0;
    std::optional<Color> color;
    bool bold = false;
    int spriteIndex = kNoSprite;
};

// The tags that labels know: <color=...>, <b>, <br> and <sprite index=N>. A tag may stay open to the end of the text,
// a closer with nothing to close is dropped, and anything else in angle brackets is ordinary text.
namespace RichText {

// Replaces the contents of `characters`. With `literal`, nothing is a tag.
void Parse(std::string_view text, bool literal, std::vector<StyledCharacter>& characters);
std::string StripTags(std::string_view text);
// Makes a text show as it is written, among tags that are meant.
std::string Escape(std::string_view text);

}  // namespace RichText
