/*
 * Lays out cells of one size in a grid on an offscreen texture and reads the result back as a
 * bitmap. The caller draws each cell through a callback, inside the rectangle it is given, and the
 * caption it returns is drawn right after in the strip below.
 */
#include "Preview.h"
#include "engine/render/Batcher.h"
#include "engine/render/RenderTexture.h"
#include "engine/text/TextPainter.h"

namespace {

constexpr float kSheetWidth = 1700;
constexpr float kCellPadding = 4;
constexpr float kCaptionHeight = 18;
constexpr float kCaptionFontSize = 14;

void DrawCaption(Batcher& batcher, const std::string& caption, const Rect& room) {
    const TextStyle style{.fontSize = kCaptionFontSize, .wrap = false, .literal = true};
    TextLayout layout;
    layout.Shape(caption, style);
    layout.Arrange(style, room.size());
    TextPainter painter(batcher, layout, style, room.min());
    painter.AlignToPixels({0, 0}, 1);
    painter.Draw({});
}

}  // namespace

Bitmap DrawContactSheet(int count, Vec2 cellSize, Color background,
                        const std::function<std::string(Batcher&, int index, const Rect& room)>& drawCell,
                        int columns) {
    // With cells of 160 by 160 the pitch is 168 by 182, so 1700 / 168 gives 10 columns, or fewer
    // when count is smaller. A count of 25 then takes 3 rows. The count must be at least 1.
    const Vec2 pitch = cellSize + Vec2(2 * kCellPadding, kCellPadding + kCaptionHeight);
    if (columns == 0) columns = Math::Clamp(Math::FloorToInt(kSheetWidth / pitch.x), 1, count);
    const int rows = (count + columns - 1) / columns;

    RenderTexture sheet(Math::CeilToInt(columns * pitch.x), Math::CeilToInt(rows * pitch.y));
    Batcher batcher;
    sheet.Clear(background);
    RenderTexture::CatchUpAll(batcher);
    sheet.MakeTarget();
    for (int index = 0; index < count; ++index) {
        // Y runs upwards, so the first row gets the highest corner and each caption lies under its
        // room.
        const Vec2 corner = Vec2(index % columns, rows - 1 - index / columns) * pitch;
        const Rect room{corner.x + kCellPadding, corner.y + kCaptionHeight, cellSize.x, cellSize.y};
        batcher.BeginPixels(sheet.size());
        const std::string caption = drawCell(batcher, index, room);
        batcher.BeginPixels(sheet.size());
        DrawCaption(batcher, caption, {room.x, corner.y, room.width, kCaptionHeight});
    }
    batcher.Flush();
    return sheet.Read();
}
