/*
 * Turns text with tags into a flat list of styled characters, so later steps need no tags. Parse
 * walks the text once: TagReader takes a known tag off the front and updates its open colours and
 * bold depth, or Parse takes one character, which Add stamps with that state.
 */
#include "engine/text/RichText.h"

#include "engine/base/Strings.h"
#include "engine/text/Font.h"
#include "engine/text/Utf8.h"

namespace {

constexpr char32_t kObjectReplacement = 0xfffc;

// What follows the prefix, without its quotes.
std::optional<std::string_view> TagValue(std::string_view tag, std::string_view prefix) {
    if (!Strings::EqualsIgnoringCase(tag.substr(0, prefix.size()), prefix)) return std::nullopt;
    const std::string_view value = Strings::Trim(tag.substr(prefix.size()));
    const bool quoted = value.size() >= 2 && value.starts_with('"') && value.ends_with('"');
    return quoted ? value.substr(1, value.size() - 2) : value;
}

class TagReader {
public:
    explicit TagReader(std::vector<StyledCharacter>& characters) : characters(characters) {}

    void Add(char32_t codePoint, int spriteIndex = StyledCharacter::kNoSprite) {
        const auto color = colors.empty() ? std::nullopt : std::optional(colors.back());
        characters.push_back({codePoint, color, boldDepth > 0, spriteIndex});
    }

    // Removes a known tag from the start of the text and acts on it.
    bool TakeTag(std::string_view& text) {
        if (!text.starts_with('<')) return false;
        // Stopping at either bracket keeps "a < b <b>" right: the first bracket meets another
        // opener and stays text, and the real tag is still found.
        const size_t end = text.find_first_of("<>", 1);
        if (end == text.npos || text[end] != '>' || !Apply(text.substr(1, end - 1))) return false;
        text.remove_prefix(end + 1);
        return true;
    }

private:
    bool Apply(std::string_view tag) {
        const auto is = [&](std::string_view name) { return Strings::EqualsIgnoringCase(tag, name); };
        if (is("b")) {
            ++boldDepth;
        } else if (is("/b")) {
            // Stops at zero, or a stray closer would cancel the next opening tag.
            boldDepth = std::max(boldDepth - 1, 0);
        } else if (is("br")) {
            Add('\n');
        } else if (is("/color")) {
            if (!colors.empty()) colors.pop_back();
        } else {
            // An unreadable colour or sprite index returns false, so the tag shows as written.
            return OpenColor(tag) || AddSprite(tag);
        }
        return true;
    }

    bool OpenColor(std::string_view tag) {
        const auto value = TagValue(tag, "color=");
        const auto color = value ? Font::TagColor(*value) : std::nullopt;
        if (color) colors.push_back(*color);
        return color.has_value();
    }

    bool AddSprite(std::string_view tag) {
        const auto index = Strings::TryParse<uint8_t>(TagValue(tag, "sprite index=").value_or(""));
        if (index) Add(kObjectReplacement, *index);
        return index.has_value();
    }

    std::vector<StyledCharacter>& characters;
    // The last one applies, so closing an inner colour brings the outer one back.
    std::vector<Color> colors;
    int boldDepth = 0;
};

}  // namespace

void RichText::Parse(std::string_view text, bool literal, std::vector<StyledCharacter>& characters) {
    characters.clear();
    TagReader reader(characters);
    while (!text.empty()) {
        if (literal || !reader.TakeTag(text)) reader.Add(Utf8::TakeFirst(text));
    }
}

std::string RichText::StripTags(std::string_view text) {
    std::vector<StyledCharacter> characters;
    Parse(text, false, characters);
    std::string plain;
    for (const StyledCharacter& character : characters) {
        // Sprites have no text form and are dropped; the line break from <br> stays.
        if (character.spriteIndex == StyledCharacter::kNoSprite) Utf8::Append(plain, character.codePoint);
    }
    return plain;
}

// "a<b" becomes "a<<b></b>b": the first bracket is text because another follows, and the empty
// bold pair leaves nothing behind. Meant for text that Parse reads with `literal` off.
std::string RichText::Escape(std::string_view text) {
    std::string escaped;
    for (const char character : text) {
        escaped += character;
        // A bracket that another follows opens no tag.
        if (character == '<') escaped += "<b></b>";
    }
    return escaped;
}
