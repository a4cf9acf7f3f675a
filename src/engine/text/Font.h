#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Color.h"

class FontFace;
struct XmlElement;

// A font named in assets/fonts.xml, held everywhere as `const Font*`. Its measures are in ems.
class Font {
public:
    explicit Font(const XmlElement& definition);

    // Throws for an unknown name.
    static const Font* Get(std::string_view name);
    // The first one defined.
    static const Font* Default();
    // What is drawn in place of a character; empty when it stands for itself.
    static std::string_view SubstituteFor(char32_t codePoint);
    // The colour that the value of a <color> tag stands for.
    static std::optional<Color> TagColor(std::string_view value);

    const std::string& name() const { return name_; }
    float lineHeight() const { return lineHeight_; }
    float capHeight() const { return capHeight_; }
    float letterSpacing() const { return letterSpacing_; }

    // Its own face, unless only a fallback has the character.
    FontFace& FaceFor(char32_t codePoint) const;

private:
    std::string name_;
    FontFace* face;
    float lineHeight_;
    float letterSpacing_;
    float capHeight_ = 0;
};

void ParseText(std::string_view text, const Font*& out);
std::string ToText(const Font* font);
