/*
 * Finds font files by name, opens them with FreeType and turns glyphs into sprites. Find keeps one
 * FontFace per file name; each face then caches its glyph measures by character and its pictures
 * by PictureKey. Measures come from unscaled font units, while pictures load the glyph again at
 * the wanted pixel size. Every load overwrites the face's single glyph slot, so what a load puts
 * there has to be read before the next one.
 */
#include "engine/text/FontFace.h"

#include <cstdlib>
#include <filesystem>

#include <freetype/freetype.h>
#include <freetype/ftglyph.h>
#include <freetype/ftoutln.h>
#include <freetype/ftstroke.h>

#include "engine/base/Errors.h"
#include "engine/render/Sprite.h"

namespace {

// Where a colour glyph sits, in ems.
constexpr Rect kColoredGlyphBounds{0.03f, -0.18f, 1.12f, 1.05f};
constexpr float kColoredGlyphAdvance = 1.18f;
// Clear pixels around each picture, so that filtering fades its edge out.
constexpr int kGlyphMargin = 1;

using OwnedGlyph = std::unique_ptr<FT_GlyphRec, decltype(&FT_Done_Glyph)>;

FT_Library FreeType() {
    static const FT_Library library = [] {
        FT_Library created = nullptr;
        if (FT_Init_FreeType(&created)) throw GameError("FreeType cannot start");
        return created;
    }();
    return library;
}

// The first match wins, with system folders ahead of those under HOME. The error code makes a
// missing folder count as empty instead of throwing.
std::optional<std::filesystem::path> FindFontFile(const std::string& fileName) {
    namespace fs = std::filesystem;
    std::vector<fs::path> folders{"/usr/share/fonts", "/usr/local/share/fonts"};
    if (const char* home = std::getenv("HOME")) {
        folders.push_back(fs::path(home) / ".local/share/fonts");
        folders.push_back(fs::path(home) / ".fonts");
    }
    for (const fs::path& folder : folders) {
        std::error_code unreadable;
        for (const auto& entry :
             fs::recursive_directory_iterator(folder, fs::directory_options::skip_permission_denied, unreadable)) {
            if (entry.path().filename() == fileName) return entry.path();
        }
    }
    return std::nullopt;
}

// Play Bold's hard sign is far wider than it says, and would run into the next letter.
float AdvanceOf(const FT_Glyph_Metrics& metrics, float unitsPerEm) {
    constexpr float kLongestOverhang = 0.12f;
    constexpr float kUsualSideBearing = 0.04f;
    const float advance = metrics.horiAdvance / unitsPerEm;
    const float inkEnd = (metrics.horiBearingX + metrics.width) / unitsPerEm;
    // With an advance of 0.60 and ink reaching 0.80, the ink is past 0.72, so the pen moves 0.84.
    // A zero advance stays zero, because combining marks have to sit on their neighbour.
    return advance > 0 && inkEnd > advance + kLongestOverhang ? inkEnd + kUsualSideBearing : advance;
}

// The band that reaches `radius` to either side of the slot's contours.
OwnedGlyph StrokeOf(FT_GlyphSlot slot, int radius) {
    FT_Glyph glyph = nullptr;
    FT_Stroker stroker = nullptr;
    if (!FT_Get_Glyph(slot, &glyph) && !FT_Stroker_New(FreeType(), &stroker)) {
        FT_Stroker_Set(stroker, radius, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_Stroke(&glyph, stroker, true);
        FT_Stroker_Done(stroker);
    }
    return {glyph, &FT_Done_Glyph};
}

// Padding is in 64ths of a pixel. With xMin 10 and padding 64, the left edge is -54 / 64 = -0.84,
// floored to -1 and moved to -2 by the margin. The control box may exceed the ink but never cuts
// it.
Rect PixelBounds(const FT_Outline& outline, int padding) {
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    const Vec2 low = Vec2(box.xMin - padding, box.yMin - padding) / float{FontFace::kSubpixels};
    const Vec2 high = Vec2(box.xMax + padding, box.yMax + padding) / float{FontFace::kSubpixels};
    return Rect::FromCorners(glm::floor(low) - float{kGlyphMargin}, glm::ceil(high) + float{kGlyphMargin});
}

// Renders one byte of coverage per pixel and adds it to alpha, so fill and stroke build up in one
// bitmap. The sum is capped: 200 + 100 gives 255, where a plain byte would wrap to 44.
void AddCoverage(Bitmap& bitmap, FT_Outline& outline) {
    std::vector<uint8_t> coverage(bitmap.rgba.size() / 4);
    const FT_Bitmap target{.rows = static_cast<unsigned>(bitmap.height),
                           .width = static_cast<unsigned>(bitmap.width),
                           .pitch = bitmap.width,
                           .buffer = coverage.data(),
                           .num_grays = 256,
                           .pixel_mode = FT_PIXEL_MODE_GRAY};
    FT_Outline_Get_Bitmap(FreeType(), &outline, &target);
    for (size_t pixel = 0; pixel < coverage.size(); ++pixel) {
        uint8_t& alpha = bitmap.rgba[pixel * 4 + 3];
        alpha = static_cast<uint8_t>(std::min(alpha + coverage[pixel], 255));
    }
}

// Divides the colours by alpha to undo the premultiplication: red 64 at alpha 128 becomes 0.5.
// Pixels with zero alpha are left as the bitmap made them, which avoids a division by zero.
Bitmap FromPremultipliedBgra(const FT_Bitmap& source) {
    Bitmap bitmap(static_cast<int>(source.width), static_cast<int>(source.rows));
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x) {
            const uint8_t* pixel = source.buffer + y * source.pitch + x * 4;
            const float alpha = pixel[3];
            if (alpha > 0) bitmap.Set(x, y, {pixel[2] / alpha, pixel[1] / alpha, pixel[0] / alpha, alpha / 255});
        }
    }
    return bitmap;
}

}  // namespace

// A name that cannot be found or opened is stored as null, so the folders are searched once per
// name.
FontFace* FontFace::Find(const std::string& fileName) {
    static std::map<std::string, std::unique_ptr<FontFace>> faces;
    const auto [entry, isNew] = faces.try_emplace(fileName);
    if (isNew) {
        FT_Face face = nullptr;
        const auto file = FindFontFile(fileName);
        if (file && !FT_New_Face(FreeType(), file->c_str(), 0, &face)) entry->second.reset(new FontFace(face));
    }
    return entry->second.get();
}

FontFace::FontFace(FT_Face face) : face(face, &FT_Done_Face) {}

bool FontFace::isColored() const {
    return FT_HAS_COLOR(face) && FT_HAS_FIXED_SIZES(face);
}

float FontFace::CapHeight() const {
    if (isColored() || FT_Load_Char(face.get(), 'H', FT_LOAD_NO_SCALE)) return 1;
    return static_cast<float>(face->glyph->metrics.horiBearingY) / face->units_per_EM;
}

// An absent character is cached too, with index 0, which Font::FaceFor tests for.
FontFace::Glyph FontFace::GlyphFor(char32_t codePoint) {
    const auto [entry, isNew] = glyphs.try_emplace(codePoint);
    Glyph& glyph = entry->second;
    if (!isNew) return glyph;
    glyph.index = FT_Get_Char_Index(face.get(), codePoint);
    if (isColored()) {
        glyph.advance = kColoredGlyphAdvance;
    } else if (!FT_Load_Glyph(face.get(), glyph.index, FT_LOAD_NO_SCALE)) {
        glyph.advance = AdvanceOf(face->glyph->metrics, face->units_per_EM);
    }
    return glyph;
}

float FontFace::Kerning(unsigned leftGlyph, unsigned rightGlyph) const {
    FT_Vector kerning{};
    if (!FT_HAS_KERNING(face) || FT_Get_Kerning(face.get(), leftGlyph, rightGlyph, FT_KERNING_UNSCALED, &kerning)) {
        return 0;
    }
    return static_cast<float>(kerning.x) / face->units_per_EM;
}

const FontFace::Picture& FontFace::PictureOf(PictureKey key) {
    // Colour pictures have one size and ignore outline, shift and bold, so all such keys share one
    // entry.
    if (isColored()) key = {key.glyph};
    const auto [entry, isNew] = pictures.try_emplace(key);
    if (isNew) entry->second = isColored() ? RasteriseColored(key.glyph) : RasteriseShape(key);
    return entry->second;
}

FontFace::Picture FontFace::RasteriseColored(unsigned glyph) {
    if (FT_Select_Size(face.get(), 0) || FT_Load_Glyph(face.get(), glyph, FT_LOAD_COLOR)) return {};
    if (face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    return {Sprite::FromBitmap("emoji", FromPremultipliedBgra(face->glyph->bitmap)), kColoredGlyphBounds};
}

// The order matters: emboldening and shifting come before the bounds are measured, or the bitmap
// would cut the ink; the stroke is taken after the outline has moved into the bitmap, so that both
// line up.
FontFace::Picture FontFace::RasteriseShape(const PictureKey& key) {
    // Light hinting moves only heights onto the pixel grid, so widths stay as they were laid out.
    constexpr auto kLoadFlags = FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT | FT_LOAD_FORCE_AUTOHINT;
    if (FT_Set_Char_Size(face.get(), 0, key.size, 0, 0) || FT_Load_Glyph(face.get(), key.glyph, kLoadFlags)) return {};
    FT_Outline& outline = face->glyph->outline;
    if (outline.n_points == 0) return {};
    // At 20 pixels, key.size is 1280 and the glyph grows by 51 units, about 0.8 pixel.
    if (key.bold) FT_Outline_EmboldenXY(&outline, Math::RoundToInt(key.size * kBoldGrowth), 0);
    FT_Outline_Translate(&outline, key.shiftRight, 0);

    const Rect bounds = PixelBounds(outline, key.outline);
    FT_Outline_Translate(&outline, Math::RoundToInt(-bounds.x * kSubpixels), Math::RoundToInt(-bounds.y * kSubpixels));
    // White throughout, with only alpha filled in, so filtering at the edge brings in no darker
    // colour.
    Bitmap bitmap(Math::RoundToInt(bounds.width), Math::RoundToInt(bounds.height), Colors::kWhite.WithAlpha(0));
    AddCoverage(bitmap, outline);
    if (key.outline > 0) {
        const OwnedGlyph stroke = StrokeOf(face->glyph, key.outline);
        if (stroke) AddCoverage(bitmap, reinterpret_cast<FT_OutlineGlyph>(stroke.get())->outline);
    }
    return {Sprite::FromBitmap("glyph", std::move(bitmap)), bounds};
}
