#include "Preview.h"
#include "engine/base/Errors.h"
#include "engine/render/Batcher.h"
#include "engine/render/RenderTexture.h"

namespace {

constexpr int kSheetWidth = 1600;
constexpr int kCellPadding = 6;
constexpr int kCaptionHeight = 16;

List<const Sprite*> SpritesMatching(const List<std::string>& prefixes) {
    List<const Sprite*> sprites = Sprite::All();
    sprites.RemoveIf([&](const Sprite* sprite) {
        return std::ranges::none_of(prefixes, [&](const std::string& prefix) {
            return sprite->name().starts_with(prefix) || sprite->path().starts_with(prefix) ||
                   sprite->file().starts_with("art/" + prefix);
        });
    });
    if (sprites.empty()) throw GameError("no sprite's name, path or file begins like that");
    return sprites;
}

void DrawCell(Batcher& batcher, const Sprite& sprite, const Rect& cell) {
    const Rect room = Rect::FromCorners(cell.min() + Vec2(kCellPadding, kCaptionHeight + kCellPadding),
                                        cell.max() - Vec2(kCellPadding));
    const Vec2 fit = room.size() / sprite.size();
    const Vec2 size = sprite.size() * std::min(fit.x, fit.y);
    const Rect rect = Rect::FromCorners(room.center() - size / 2.f, room.center() + size / 2.f);
    batcher.Draw(nullptr, rect, {Colors::kWhite.WithAlpha(0.06f)});
    batcher.Draw(&sprite, rect);
}

}  // namespace

Bitmap PreviewSprites(const List<std::string>& prefixes, const PreviewOptions& options) {
    const List<const Sprite*> sprites = SpritesMatching(prefixes);
    const int width = options.cellSize, height = options.cellSize + kCaptionHeight;
    const int columns = std::clamp(kSheetWidth / width, 1, sprites.count());
    const int rows = (sprites.count() + columns - 1) / columns;

    RenderTexture sheet(columns * width, rows * height);
    Batcher batcher;
    sheet.Clear(options.background);
    RenderTexture::CatchUpAll(batcher);
    sheet.MakeTarget();
    batcher.BeginPixels(sheet.size());
    for (int index = 0; index < sprites.count(); ++index) {
        const Vec2 corner(index % columns * width, (rows - 1 - index / columns) * height);
        DrawCell(batcher, *sprites[index], Rect::FromCorners(corner, corner + Vec2(width, height)));
        fmt::print("{}{}", sprites[index]->name(), (index + 1) % columns && index + 1 < sprites.count() ? " " : "\n");
    }
    batcher.Flush();
    return sheet.Read();
}
