/*
 * Finds the pictures in the art folder and stores a sprite for each, with its measures and a
 * function that makes its pixels later. The first lookup searches the folder; LoadFile sends each
 * file to LoadSvg or LoadBitmap, and both end in Register, which enters the sprite under its name
 * and path. Sprites lie in a deque, because pointers to them are handed out and have to survive
 * later additions.
 */
#include "engine/render/art/SpriteLibrary.h"

#include "engine/base/Assets.h"
#include "engine/render/art/SvgImage.h"

namespace {

constexpr float kFinestSvgScale = 4;
constexpr float kLongestRasterSide = 4096;

// A side of 3000 units would be 12000 pixels at 4 and 6000 at 2, so it gets scale 1.
float DefaultFinestScale(Vec2 size) {
    float scale = kFinestSvgScale;
    while (std::max(size.x, size.y) * scale > kLongestRasterSide) scale /= 2;
    return scale;
}

// Read from the header, so that the pixels need not be decoded before they are drawn.
std::optional<Vec2> PngSize(std::string_view bytes) {
    constexpr size_t kWidthOffset = 16, kHeightOffset = 20, kHeaderSize = 24;
    // Other formats give nothing, and the caller decodes them to learn their size. The length
    // check keeps both reads inside the header.
    if (!bytes.starts_with("\x89PNG") || bytes.size() < kHeaderSize) return std::nullopt;
    const auto bigEndian = [&](size_t offset) {
        uint32_t value = 0;
        // Without the cast, a byte from 0x80 up could be negative and set all the higher bits. The
        // bytes 0, 0, 1, 0x80 give 384.
        for (const char byte : bytes.substr(offset, 4)) value = value << 8 | static_cast<uint8_t>(byte);
        return value;
    };
    return Vec2(bigEndian(kWidthOffset), bigEndian(kHeightOffset));
}

}  // namespace

SpriteLibrary& SpriteLibrary::instance() {
    // Never destroyed, since other statics hold sprites.
    static auto* library = new SpriteLibrary;
    return *library;
}

const Sprite* SpriteLibrary::Find(std::string_view nameOrPath) {
    SearchArtFolder();
    return byName.ValueOr(nameOrPath);
}

const List<const Sprite*>& SpriteLibrary::art() {
    SearchArtFolder();
    return art_;
}

// Skips Register, so several bitmaps may have the same name.
const Sprite* SpriteLibrary::AddBitmap(std::string name, Bitmap bitmap, Vec2 pivot) {
    Sprite& sprite = sprites.emplace_back();
    sprite.name_ = sprite.path_ = std::move(name);
    sprite.size_ = {bitmap.width, bitmap.height};
    sprite.pivot_ = pivot;
    sprite.loadBitmap = [bitmap = std::move(bitmap)] { return bitmap; };
    return &sprite;
}

void SpriteLibrary::SearchArtFolder() {
    if (std::exchange(searched, true)) return;
    // SVGs come first: if a PNG has the same name as one, it is the PNG that Register refuses.
    for (const char* extension : {".svg", ".png", ".jpg", ".jpeg"}) {
        for (const std::string& path : Assets::Find("art", extension)) {
            Errors::Guard("art", [&] { LoadFile(path); });
        }
    }
}

void SpriteLibrary::LoadFile(std::string_view assetPath) {
    if (files.Contains(assetPath)) return;
    // Noted before it is read, so a broken file is not tried again.
    files.emplace_back(assetPath);
    if (!assetPath.ends_with(".svg")) return LoadBitmap(std::string(assetPath));

    const auto file = std::make_shared<const XmlElement>(XmlElement::Load(assetPath));
    if (file->name != "sheet") return LoadSvg(file, *file, std::filesystem::path(assetPath).stem());
    // Each child of a sheet is a picture named by its id. The whole file goes along, so that
    // pictures can use what stands in the shared <defs>.
    for (const XmlElement& child : file->children) {
        if (child.name != "defs") LoadSvg(file, child, child.Require("id"));
    }
}

void SpriteLibrary::LoadSvg(const std::shared_ptr<const XmlElement>& file, const XmlElement& svg, std::string name) {
    if (svg.name != "svg") svg.Fail(fmt::format("expected <svg>, not <{}>", svg.name));
    Sprite sprite;
    sprite.name_ = std::move(name);
    sprite.size_ = SvgImage::SizeOf(svg);
    sprite.pivot_ = svg.Get("data-pivot", sprite.pivot_);
    const Vec4 border = svg.Get<Vec4>("data-border");
    sprite.border_ = {border[0], border[1], border[2], border[3]};
    if (border[0] + border[2] > sprite.size_.x || border[1] + border[3] > sprite.size_.y) {
        svg.Fail("the border is larger than the picture");
    }
    sprite.finestScale = svg.Get("data-scale", DefaultFinestScale(sprite.size_));
    // Written as a negation so that NaN is refused too.
    if (!(sprite.finestScale > 0)) svg.Fail("data-scale has to be above 0");
    // `svg` is a reference into the tree that `file` owns, and the captured pointer keeps that
    // tree alive. Flattening waits until the pixels are wanted, so a shape that cannot be drawn is
    // reported only then.
    sprite.loadSvg = [file, &svg] { return SvgImage::Flatten(svg, *file); };
    Register(std::move(sprite), *svg.file, svg.line);
}

void SpriteLibrary::LoadBitmap(const std::string& assetPath) {
    Sprite sprite;
    sprite.name_ = std::filesystem::path(assetPath).stem();
    const std::string file = "assets/" + assetPath;
    sprite.loadBitmap = [assetPath, file] {
        try {
            return Bitmap::Decode(Assets::Read(assetPath));
        } catch (const GameError& error) {
            throw DataError(file, 1, error.what());
        }
    };
    if (const auto size = PngSize(Assets::Read(assetPath))) {
        sprite.size_ = *size;
    } else {
        // Decoded just to be measured; the pixels are read again when the picture is drawn.
        const Bitmap bitmap = sprite.loadBitmap();
        sprite.size_ = {bitmap.width, bitmap.height};
    }
    Register(std::move(sprite), file, 1);
}

void SpriteLibrary::Register(Sprite sprite, const std::string& file, int line) {
    // Checked before anything is stored, so a refused sprite leaves no trace in the lists.
    if (const Sprite* other = byName.ValueOr(sprite.name_)) {
        throw DataError(file, line, fmt::format("\"{}\" is already the name of {}", sprite.name_, other->file_));
    }
    sprite.file_ = file;
    // A picture "hat" in the sheet assets/art/clothes/set.svg gets the path "clothes/hat".
    sprite.path_ = std::filesystem::path(file).replace_filename(sprite.name_).lexically_relative("assets/art");
    const Sprite* stored = &sprites.emplace_back(std::move(sprite));
    art_.push_back(stored);
    byName.Add(stored->name_, stored);
    byName.Add(stored->path_, stored);
}
