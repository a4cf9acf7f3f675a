/*
 * Loads fonts.xml on first use into one catalogue that the static lookups share and that never
 * changes afterwards. Each font finds its FontFace while the catalogue is being built, and callers
 * get pointers and views into it that last until the program exits. Fallback faces are looked up
 * by file name only when a font lacks a character.
 */
#include "engine/text/Font.h"

#include <unordered_map>

#include <fmt/format.h>

#include "engine/base/Xml.h"
#include "engine/text/FontFace.h"
#include "engine/text/Utf8.h"

namespace {

struct FontCatalogue {
    FontCatalogue() {
        for (const XmlElement& element : XmlElement::Load("fonts.xml").children) Add(element);
    }

    // A later substitute or colour replaces an earlier one of the same key, whereas fonts and
    // fallbacks keep file order, which Get, Default and FaceFor depend on.
    void Add(const XmlElement& element) {
        if (element.name == "Font") {
            fonts.emplace_back(element);
        } else if (element.name == "Fallback") {
            fallbackFaces.push_back(element.Require("face"));
        } else if (element.name == "Substitute") {
            const std::u32string character = Utf8::Decode(element.Require("character"));
            // Counts code points, so a letter written with a separate combining accent is refused.
            if (character.size() != 1) element.Fail("a substitute stands for one character");
            substitutes[character[0]] = element.Require("text");
        } else if (element.name == "Color") {
            colors[element.Require("name")] = element.Get<Color>("value");
        } else {
            element.Fail(fmt::format("unknown element <{}>", element.name));
        }
    }

    List<Font> fonts;
    List<std::string> fallbackFaces;
    std::unordered_map<char32_t, std::string> substitutes;
    // std::less<> lets TagColor search by string_view without building a string.
    std::map<std::string, Color, std::less<>> colors;
};

const FontCatalogue& Catalogue() {
    static const FontCatalogue catalogue;
    return catalogue;
}

}  // namespace

Font::Font(const XmlElement& definition)
    : name_(definition.Require("name")),
      face(FontFace::Find(definition.Require("face"))),
      lineHeight_(definition.Get("lineHeight", 1.f)),
      letterSpacing_(definition.Get("letterSpacing", 0.f)) {
    if (!face) definition.Fail(fmt::format("the font {} is not installed", definition.Require("face")));
    capHeight_ = face->CapHeight();
}

const Font* Font::Get(std::string_view name) {
    for (const Font& font : Catalogue().fonts) {
        if (font.name() == name) return &font;
    }
    throw GameError(fmt::format("there is no font \"{}\"", name));
}

const Font* Font::Default() {
    return &Catalogue().fonts.front();
}

std::string_view Font::SubstituteFor(char32_t codePoint) {
    const auto found = Catalogue().substitutes.find(codePoint);
    return found == Catalogue().substitutes.end() ? std::string_view() : found->second;
}

// Names from the catalogue win over what Color::TryParse would read.
std::optional<Color> Font::TagColor(std::string_view value) {
    const auto found = Catalogue().colors.find(value);
    return found == Catalogue().colors.end() ? Color::TryParse(value) : found->second;
}

// When no face has the character, the last installed fallback is returned and draws its
// missing-character box; without one, the font's own face does. Fallbacks that are not installed
// are skipped.
FontFace& Font::FaceFor(char32_t codePoint) const {
    if (face->GlyphFor(codePoint).index != 0) return *face;
    FontFace* last = face;
    for (const std::string& fileName : Catalogue().fallbackFaces) {
        FontFace* fallback = FontFace::Find(fileName);
        if (!fallback) continue;
        if (fallback->GlyphFor(codePoint).index != 0) return *fallback;
        last = fallback;
    }
    return *last;
}

void ParseText(std::string_view text, const Font*& out) {
    out = Font::Get(text);
}

std::string ToText(const Font* font) {
    return font ? font->name() : "";
}
