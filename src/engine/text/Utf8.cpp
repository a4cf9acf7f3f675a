/*
 * Reads, cuts and converts UTF-8 text by code points, with utf8proc for the Unicode tables. Loops
 * over a text rest on TakeFirst, which shortens the view it is given and so moves them on.
 * Substring and Trim answer views into the caller's text, which must outlive them, while the
 * conversions answer new strings.
 */
#include "engine/text/Utf8.h"

#include <utf8proc.h>

namespace Utf8 {

namespace {

constexpr char32_t kReplacement = 0xfffd;
constexpr char32_t kLastOfBasicPlane = 0xffff;
constexpr char32_t kNextLine = 0x85;
constexpr char32_t kSharpS = 0xdf;
// Letters and a sign that are never drawn.
constexpr std::u32string_view kUnseen = U"\u115f\u1160\u2800\u3164\uffa0";

template <class Convert>
std::string MapCodePoints(std::string_view text, Convert convert) {
    std::string mapped;
    while (!text.empty()) Append(mapped, convert(TakeFirst(text)));
    return mapped;
}

std::string_view Skip(std::string_view text, int count) {
    for (; count > 0 && !text.empty(); --count) TakeFirst(text);
    return text;
}

}  // namespace

// Needs a text that is not empty. A malformed byte counts as one replacement character and is
// stepped over, so that loops come to an end: a three-byte character cut after two bytes gives two
// replacements.
char32_t TakeFirst(std::string_view& text) {
    utf8proc_int32_t codePoint = 0;
    const auto size = utf8proc_iterate(reinterpret_cast<const uint8_t*>(text.data()), std::ssize(text), &codePoint);
    text.remove_prefix(size > 0 ? size : 1);
    return size > 0 ? codePoint : kReplacement;
}

void Append(std::string& text, char32_t codePoint) {
    uint8_t bytes[4];
    text.append(bytes, bytes + utf8proc_encode_char(static_cast<int32_t>(codePoint), bytes));
}

std::u32string Decode(std::string_view text) {
    std::u32string codePoints;
    while (!text.empty()) codePoints += TakeFirst(text);
    return codePoints;
}

std::string Encode(std::u32string_view codePoints) {
    std::string text;
    for (const char32_t codePoint : codePoints) Append(text, codePoint);
    return text;
}

int Length(std::string_view text) {
    int length = 0;
    for (; !text.empty(); ++length) TakeFirst(text);
    return length;
}

// Beyond U+FFFF a code point takes a pair of units, so "a" and one emoji make 3 where Length gives
// 2.
int Utf16Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += TakeFirst(text) > kLastOfBasicPlane ? 2 : 1;
    return length;
}

std::string_view Substring(std::string_view text, int start, int count) {
    text = Skip(text, start);
    // Finds the end from what is left after `count` code points: for "ñb" and 1, 3 bytes less 1
    // leave the 2 of "ñ". A count beyond the end takes the rest.
    return text.substr(0, text.size() - Skip(text, count).size());
}

char32_t ToUpper(char32_t codePoint) {
    // Few fonts have the capital sharp s.
    return codePoint == kSharpS ? codePoint : utf8proc_toupper(static_cast<int32_t>(codePoint));
}

std::string ToUpper(std::string_view text) {
    return MapCodePoints(text, [](char32_t codePoint) { return ToUpper(codePoint); });
}

std::string ToLower(std::string_view text) {
    return MapCodePoints(text, [](char32_t codePoint) { return utf8proc_tolower(static_cast<int32_t>(codePoint)); });
}

std::string_view Trim(std::string_view text) {
    const char* first = nullptr;
    const char* end = nullptr;
    while (!text.empty()) {
        const char* start = text.data();
        if (IsWhiteSpace(TakeFirst(text))) continue;
        if (!first) first = start;
        // Moves on with each visible character, so inner white space stays. A blank text leaves
        // both pointers null and gives an empty view.
        end = text.data();
    }
    return {first, end};
}

std::string ToOneLine(std::string_view text) {
    std::u32string characters = Decode(text);
    std::erase_if(characters, [](char32_t character) { return CategoryOf(character) == Category::Control; });
    // Trim's view points into the temporary from Encode, so it must be copied within this
    // statement.
    return std::string(Trim(Encode(characters)));
}

std::string Compose(std::string_view text) {
    // Accents begin at U+0300.
    constexpr uint8_t kFirstByteOfAccents = 0xcc;
    // Without accents there is nothing to join, so such a text skips the conversion.
    if (std::ranges::none_of(text, [](uint8_t byte) { return byte >= kFirstByteOfAccents; })) return std::string(text);
    constexpr auto kCanonical = static_cast<utf8proc_option_t>(UTF8PROC_STABLE | UTF8PROC_COMPOSE);
    uint8_t* composed = nullptr;
    // utf8proc allocates the result with malloc, hence the free. Malformed text gives a negative
    // size and comes back unchanged.
    const auto size =
        utf8proc_map(reinterpret_cast<const uint8_t*>(text.data()), std::ssize(text), &composed, kCanonical);
    const std::unique_ptr<uint8_t, decltype(&std::free)> owned(composed, &std::free);
    return size < 0 ? std::string(text) : std::string(composed, composed + size);
}

Category CategoryOf(char32_t codePoint) {
    // In UTF-16 these take a surrogate pair. Letters beyond U+FFFF are therefore not reported as
    // Letter.
    if (codePoint > kLastOfBasicPlane) return Category::Surrogate;
    const std::string_view name = utf8proc_category_string(static_cast<int32_t>(codePoint));
    switch (name[0]) {
        case 'L': return Category::Letter;
        case 'M': return Category::Mark;
        case 'N': return Category::Number;
        case 'P': return Category::Punctuation;
        case 'S': return name == "So" ? Category::OtherSymbol : Category::Symbol;
        case 'Z': return Category::Separator;
        // Besides true control characters, this takes in joiners and direction marks, private use
        // and unassigned code points.
        default: return name == "Cs" ? Category::Surrogate : Category::Control;
    }
}

bool IsWhiteSpace(char32_t codePoint) {
    // The next-line character is a control character by category, so the test for separators would
    // miss it.
    return (codePoint >= '\t' && codePoint <= '\r') || codePoint == kNextLine ||
           kUnseen.find(codePoint) != kUnseen.npos || CategoryOf(codePoint) == Category::Separator;
}

}  // namespace Utf8
