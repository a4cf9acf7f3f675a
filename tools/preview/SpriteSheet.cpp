/*
 * Collects the sprites that match at least one of the prefixes and draws each into an equal square
 * cell, captioned with its name. A cell's index is also its sprite's place in the list.
 */
#include "Preview.h"
#include "engine/base/Errors.h"
#include "engine/render/Batcher.h"

namespace {

List<const Sprite*> SpritesMatching(const List<std::string>& prefixes) {
    List<const Sprite*> sprites = Sprite::All();
    sprites.RemoveIf([&](const Sprite* sprite) {
        return std::ranges::none_of(prefixes, [&](const std::string& prefix) {
            return sprite->name().starts_with(prefix) || sprite->path().starts_with(prefix) ||
                   sprite->file().starts_with("assets/art/" + prefix);
        });
    });
    if (sprites.empty()) throw GameError("no sprite's name, path or file begins like that");
    return sprites;
}

void DrawFitted(Batcher& batcher, const Sprite& sprite, const Rect& room) {
    const Vec2 fit = room.size() / sprite.size();
    // The smaller ratio keeps the proportions: a sprite of 100 by 50 in a room of 160 by 160 gets
    // 1.6, not 3.2, and covers 160 by 80. Small sprites are enlarged too.
    const Vec2 half = sprite.size() * std::min(fit.x, fit.y) / 2.f;
    const Rect rect = Rect::FromCorners(room.center() - half, room.center() + half);
    // The faint patch shows how far the sprite reaches where its edges are transparent.
    batcher.Draw(nullptr, rect, {Colors::kWhite.WithAlpha(0.06f)});
    batcher.Draw(&sprite, rect);
}

}  // namespace

Bitmap PreviewSprites(const List<std::string>& prefixes, const PreviewOptions& options) {
    const List<const Sprite*> sprites = SpritesMatching(prefixes);
    const auto drawCell = [&](Batcher& batcher, int index, const Rect& room) {
        DrawFitted(batcher, *sprites[index], room);
        return sprites[index]->name();
    };
    return DrawContactSheet(sprites.count(), Vec2(options.cellSize), options.background, drawCell);
}
