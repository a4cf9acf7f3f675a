#pragma once

#include <compare>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/Math.h"

class Sprite;
struct FT_FaceRec_;

// One installed font file. Its measures are in ems and cost no rasterising; pictures are made on request and kept.
class FontFace {
public:
    struct Glyph {
        // 0 is the box that stands for a missing character.
        unsigned index = 0;
        float advance = 0;
    };

    // Lengths are in 64ths of a pixel.
    struct PictureKey {
        unsigned glyph = 0;
        int size = 0;
        int outline = 0;
        int shiftRight = 0;
        bool bold = false;

        auto operator<=>(const PictureKey&) const = default;
    };

    struct Picture {
        // Null for a glyph with no ink.
        const Sprite* sprite = nullptr;
        // From the pen position on the baseline: in pixels, or in ems for a colour glyph.
        Rect bounds;
    };

    static constexpr int kSubpixels = 64;
    // How much wider a bold glyph is, in ems.
    static constexpr float kBoldGrowth = 0.04f;

    // Null when no font file of this name is installed.
    static FontFace* Find(const std::string& fileName);

    // Whether its glyphs are coloured pictures of one size, which take neither tint nor outline.
    bool isColored() const;
    float CapHeight() const;
    Glyph GlyphFor(char32_t codePoint);
    float Kerning(unsigned leftGlyph, unsigned rightGlyph) const;
    const Picture& PictureOf(PictureKey key);

private:
    explicit FontFace(FT_FaceRec_* face);

    Picture RasteriseColored(unsigned glyph);
    Picture RasteriseShape(const PictureKey& key);

    std::shared_ptr<FT_FaceRec_> face;
    std::unordered_map<char32_t, Glyph> glyphs;
    std::map<PictureKey, Picture> pictures;
};
