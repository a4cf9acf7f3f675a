/*
 * Implements the text helpers on plain bytes. Trim and Words return views into the caller's text,
 * which must outlive them, while Split, Join and Replace build new strings. Replace is simply
 * Split followed by Join.
 */
#include "engine/base/Strings.h"

#include <cctype>

#include <fmt/format.h>

#include "engine/base/Errors.h"

namespace {
constexpr std::string_view kWhiteSpace = " \t\r\n";
}

std::string_view Strings::Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(kWhiteSpace);
    // Text that is empty or all white space has no first character to cut from.
    if (first == text.npos) return "";
    return text.substr(first, text.find_last_not_of(kWhiteSpace) - first + 1);
}

List<std::string> Strings::Split(std::string_view text, std::string_view separator) {
    List<std::string> pieces;
    // An empty separator would be found at the start again and again without using up any text, so
    // the whole text is then one piece.
    for (size_t end; !separator.empty() && (end = text.find(separator)) != text.npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    // What follows the last separator is added even when empty, so there is always at least one
    // piece.
    pieces.emplace_back(text);
    return pieces;
}

List<std::string_view> Strings::Words(std::string_view text) {
    List<std::string_view> words;
    for (size_t start = text.find_first_not_of(kWhiteSpace); start != text.npos;) {
        const size_t end = text.find_first_of(kWhiteSpace, start);
        // For the last word `end` may be npos. substr then stops at the end of the text, and the
        // next search finds nothing, which ends the loop.
        words.push_back(text.substr(start, end - start));
        start = text.find_first_not_of(kWhiteSpace, end);
    }
    return words;
}

std::string Strings::Join(const std::vector<std::string>& pieces, std::string_view separator) {
    return fmt::format("{}", fmt::join(pieces, separator));
}

std::string Strings::Replace(std::string_view text, std::string_view from, std::string_view to) {
    // Replaced text isn't searched again, and an empty `from` leaves the text unchanged.
    return Join(Split(text, from), to);
}

bool Strings::EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b,
                              [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

void Strings::ThrowNotA(std::string_view kind, std::string_view text) {
    throw GameError(fmt::format("\"{}\" is not a {}", text, kind));
}
