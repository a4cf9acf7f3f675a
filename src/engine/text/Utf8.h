#pragma once

#include <string>
#include <string_view>

// Unicode-aware helpers for UTF-8 text. A malformed byte reads as U+FFFD.
namespace Utf8 {

// Surrogate stands for everything beyond the basic plane, which takes a surrogate pair in UTF-16.
enum class Category { Letter, Mark, Number, Punctuation, Symbol, OtherSymbol, Separator, Control, Surrogate };

// Removes the first code point of a text that is not empty, and returns it.
char32_t TakeFirst(std::string_view& text);
void Append(std::string& text, char32_t codePoint);
std::u32string Decode(std::string_view text);
std::string Encode(std::u32string_view codePoints);

// In code points.
int Length(std::string_view text);
// In UTF-16 units, which is how the server counts.
int Utf16Length(std::string_view text);
// At most `count` code points, from the one numbered `start`.
std::string_view Substring(std::string_view text, int start, int count);

char32_t ToUpper(char32_t codePoint);
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
std::string_view Trim(std::string_view text);
// Trimmed and without control characters, for what a player writes to others.
std::string ToOneLine(std::string_view text);
// Joins each letter with the accents that follow it, where there is such a letter.
std::string Compose(std::string_view text);

Category CategoryOf(char32_t codePoint);
// Also for letters and signs that are never drawn.
bool IsWhiteSpace(char32_t codePoint);

}  // namespace Utf8
