/*
 * Turns sprites, rectangles and meshes into clip-space vertices, and groups them for a DrawList. A
 * drawing call drops what is out of view, picks a region of the sprite, appends vertices and
 * indices, then closes them into shapes, which are index ranges with their clip and solid box.
 * Flush gathers the shapes since the last batch into a new one, under the viewport, clip, texture
 * and material of that moment, so a setter has to flush before it changes any of these. A batcher
 * with its own list also draws and clears it at each Flush; one that was lent a list leaves
 * everything there.
 */
#include "engine/render/Batcher.h"

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Atlas.h"
#include "engine/render/gl/Context.h"
#include "engine/render/gl/DrawList.h"

namespace {

// Two triangles that share the diagonal from corner 0 to corner 2, so the corners must go round
// the quad, as those from CornersOf do.
constexpr std::array<uint16_t, 6> kQuadIndices{0, 1, 2, 0, 2, 3};
constexpr int kMostTilesAlongSide = 256;
// A mesh is cut into shapes of this many triangles, so that a small change to the screen draws little of it again.
constexpr size_t kTrianglesInAShape = 16;
// Keeps an edge that runs through the middles of pixels from counting on them.
constexpr float kEdgeDoubt = 0.02f;

// The size of the cross product of two sides: twice the triangle's area, or the area of the
// parallelogram they span. Without the sign, mirrored shapes measure the same.
float DoubledArea(Vec2 a, Vec2 b, Vec2 c) {
    return std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x));
}

std::array<Vertex, 4> CornersOf(const Rect& rect, const Rect& uv) {
    const float right = rect.x + rect.width, top = rect.y + rect.height;
    const float uRight = uv.x + uv.width, vTop = uv.y + uv.height;
    return {{{{rect.x, rect.y, 0}, {uv.x, uv.y}},
             {{right, rect.y, 0}, {uRight, uv.y}},
             {{right, top, 0}, {uRight, vTop}},
             {{rect.x, top, 0}, {uv.x, vTop}}}};
}

// The four lines that cut one axis of a nine-sliced picture.
std::array<float, 4> SliceLines(float start, float length, float low, float high) {
    // A length of 100 from 0 with borders of 10 and 20 gives 0, 10, 80 and 100.
    return {start, start + low, start + length - high, start + length};
}

bool IsBlack(const Color& color) {
    return color.r == 0 && color.g == 0 && color.b == 0;
}

}  // namespace

// The list reference binds to what ownList points to, so ownList has to stay declared before list
// in the class.
Batcher::Batcher() : ownList(std::make_unique<DrawList>()), list(*ownList) {}

// ownList stays null, which is how Flush knows not to draw. The caller's list has to outlive the
// batcher.
Batcher::Batcher(DrawList& list) : list(list) {}

// Defined here because DrawList is incomplete in the header. Nothing is flushed, so shapes still
// waiting in an own list are not drawn.
Batcher::~Batcher() = default;

int Batcher::drawCalls() {
    return DrawList::drawCalls;
}

// What is waiting belongs to the old viewport and material, so it is flushed before they are
// replaced. Clips left pushed are dropped here.
void Batcher::Begin(const Mat4& newViewProjection, const Rect& newViewport) {
    GlContext::Ensure();
    Flush();
    viewProjection = localToClip = newViewProjection;
    viewport = newViewport;
    material = nullptr;
    texture = nullptr;
    Atlas::SetSurroundings(Atlas::Surroundings::World);
    clips.clear();
}

// Scales by 2 / size and shifts by -1: on a target 200 wide, x = 50 lands at -0.5. Depth is
// flattened to 0, so z cannot push anything out of view. The surroundings are set last because
// Begin sets them to World.
void Batcher::BeginPixels(Vec2 targetSize) {
    Mat4 pixelsToClip(1);
    pixelsToClip[0][0] = 2 / targetSize.x;
    pixelsToClip[1][1] = 2 / targetSize.y;
    pixelsToClip[2][2] = 0;
    pixelsToClip[3] = {-1, -1, 0, 1};
    Begin(pixelsToClip, Rect::FromCorners({0, 0}, targetSize));
    Atlas::SetSurroundings(Atlas::Surroundings::Interface);
}

void Batcher::Flush() {
    // Shapes before this one already belong to a batch. With none after it no batch is added, but
    // an own list is still drawn, since Fill may have left one.
    const size_t firstShape = list.batches.empty() ? 0 : list.batches.back().endShape;
    if (firstShape < list.shapes.size()) {
        // One triangle with effects is enough to give the whole batch the shader for effects. A
        // material is read here and not in SetMaterial, so changing its contents also changes
        // triangles already waiting.
        const Shader& shader = material ? Shader::Get(material->shader) : Shader::Ordinary(usesEffects);
        list.batches.push_back({.viewport = PixelBox::Of(viewport),
                                .clip = clip(),
                                .texture = texture,
                                .shader = &shader,
                                .firstShape = firstShape,
                                .endShape = list.shapes.size()});
        if (material) list.batches.back().arguments = shader.ArgumentsFrom(*material);
    }
    usesEffects = false;
    if (!ownList) return;
    list.Draw(std::array{PixelBox::Of(viewport)});
    list.Clear();
}

void Batcher::Fill(Color color) {
    Flush();
    // After the flush no indices are waiting, so this shape is empty and serves to mark the whole
    // clip as covered. The batch reaches an own list's drawing at the next Flush.
    EndShape(clip());
    list.batches.push_back(
        {.clip = clip(), .fill = color, .firstShape = list.shapes.size() - 1, .endShape = list.shapes.size()});
}

// Needs no flush: vertices are transformed as they are appended, so one batch can mix transforms.
void Batcher::SetTransform(const Mat4& localToWorld) {
    localToClip = viewProjection * localToWorld;
}

// Adding a matrix column to the origin moves it one unit along that axis. The two moves span a
// unit square on screen, and the root of its area is the mean scale: 2 by 8 pixels gives 4.
float Batcher::PixelsPerUnit() const {
    const Vec4& origin = localToClip[3];
    return std::sqrt(
        DoubledArea(ToPixels(origin), ToPixels(origin + localToClip[0]), ToPixels(origin + localToClip[1])));
}

void Batcher::SetMaterial(const Material* newMaterial) {
    if (newMaterial && newMaterial->shader.empty()) newMaterial = nullptr;
    if (newMaterial == material) return;
    Flush();
    material = newMaterial;
}

// Each entry is already cut by the one below it, or by the viewport, so clip() needs just the
// last.
void Batcher::PushClip(const Rect& pixels) {
    Flush();
    clips.push_back(pixels.Intersection(clips.empty() ? viewport : clips.back()));
}

void Batcher::PopClip() {
    Flush();
    if (!clips.empty()) clips.pop_back();
}

PixelBox Batcher::clip() const {
    return PixelBox::Of(clips.empty() ? viewport : clips.back());
}

// The region must be chosen before Append, which flushes if its texture differs from the current
// one, and the shape closed after it.
void Batcher::Draw(const Sprite* sprite, const Rect& rect, const Paint& paint, const Rect& uv) {
    const std::array<Vertex, 4> corners = CornersOf(rect, uv);
    if (!IsVisible(corners, paint)) return;
    const Sprite::Region& region = RegionFor(sprite, corners, kQuadIndices);
    Append(region, corners, kQuadIndices, paint);
    EndShape(SolidPart(region, rect, paint));
}

void Batcher::DrawSliced(const Sprite* sprite, const Rect& rect, const Paint& paint, float borderScale) {
    if (!sprite || !sprite->hasBorder()) return Draw(sprite, rect, paint);
    if (rect.width <= 0 || rect.height <= 0 || !IsVisible(CornersOf(rect, kWholePicture), paint)) return;
    const auto [left, bottom, right, top] = sprite->border();
    const Vec2 size = sprite->size();
    // Borders shrink where they would overlap: two of 10 in a width of 12 are scaled by 0.6 to 6
    // each. An axis without borders divides a positive size by zero, and borderScale wins over
    // infinity.
    const Vec2 scale = glm::min(Vec2(borderScale), rect.size() / Vec2(left + right, bottom + top));
    const auto xs = SliceLines(rect.x, rect.width, left * scale.x, right * scale.x);
    const auto ys = SliceLines(rect.y, rect.height, bottom * scale.y, top * scale.y);
    const auto us = SliceLines(0, 1, left / size.x, right / size.x);
    const auto vs = SliceLines(0, 1, bottom / size.y, top / size.y);

    // Judged by the scale of the borders, not of the stretched middle. One region serves all the
    // patches, so the texture cannot change and flush halfway through the shape.
    const Sprite::Region& region = sprite->RegionFor(PixelsPerUnit() * borderScale);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            // Skips borders of no width and a middle that the borders have squeezed out.
            if (xs[column] >= xs[column + 1] || ys[row] >= ys[row + 1]) continue;
            AppendRect(region, Rect::FromCorners({xs[column], ys[row]}, {xs[column + 1], ys[row + 1]}),
                       Rect::FromCorners({us[column], vs[row]}, {us[column + 1], vs[row + 1]}), paint);
        }
    }
    EndShape(SolidPart(region, rect, paint));
}

void Batcher::DrawTiled(const Sprite* sprite, const Rect& rect, Vec2 tileSize, const Paint& paint) {
    if (!sprite) return Draw(sprite, rect, paint);
    if (rect.width <= 0 || rect.height <= 0 || !IsVisible(CornersOf(rect, kWholePicture), paint)) return;
    // Tiles are enlarged if more than 256 would fit along a side, which also keeps a zero or
    // negative tile size out of the division below.
    tileSize = glm::max(tileSize, rect.size() / float(kMostTilesAlongSide));
    const Vec2 tiles = rect.size() / tileSize;
    const Vec2 stretch = tileSize / sprite->size();
    const Sprite::Region& region = sprite->RegionFor(PixelsPerUnit() * std::sqrt(stretch.x * stretch.y));
    for (int row = 0; row < tiles.y; ++row) {
        for (int column = 0; column < tiles.x; ++column) {
            const Vec2 start(column, row);
            // The last tile is cut, not squeezed: a width of 25 with tiles of 10 is 2.5 tiles, so
            // the third spans 2 to 2.5 and shows the left half of the picture.
            const Vec2 end = glm::min(start + 1.f, tiles);
            AppendRect(region, Rect::FromCorners(rect.min() + start * tileSize, rect.min() + end * tileSize),
                       Rect::FromCorners({0, 0}, end - start), paint);
        }
    }
    EndShape(SolidPart(region, rect, paint));
}

void Batcher::DrawQuad(const Sprite* sprite, const std::array<Vertex, 4>& corners, const Paint& paint) {
    DrawTriangles(sprite, corners, kQuadIndices, paint);
}

void Batcher::DrawTriangles(const Sprite* sprite, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                            const Paint& paint) {
    // Checked before anything is appended, so a throw leaves the list as it was.
    for (const uint16_t index : indices) {
        if (index >= vertices.size()) ThrowBadIndex(index, vertices.size());
    }
    if (indices.size() < 3 || !IsVisible(vertices, paint)) return;
    // Indices beyond the last whole triangle are dropped: 8 become 6.
    Append(RegionFor(sprite, vertices, indices), vertices, indices.first(indices.size() / 3 * 3), paint);
    const auto end = static_cast<uint32_t>(list.indices.size());
    // Read after Append, which may have flushed and cleared the list. 40 triangles are 120
    // indices, cut into shapes of 48, 48 and 24. They claim no solid part.
    for (uint32_t first = list.shapes.empty() ? 0 : list.shapes.back().endIndex; first < end;) {
        const uint32_t next = std::min<uint32_t>(first + 3 * kTrianglesInAShape, end);
        list.shapes.push_back({std::exchange(first, next), next, clip(), clip()});
    }
}

const Sprite::Region& Batcher::RegionFor(const Sprite* sprite, std::span<const Vertex> vertices,
                                         std::span<const uint16_t> indices) const {
    return sprite ? sprite->RegionFor(Density(*sprite, vertices, indices)) : Sprite::White()->RegionFor(1);
}

// Starts where the last shape ended, so the shapes cover the indices without gaps or overlaps.
void Batcher::EndShape(const PixelBox& solid) {
    const uint32_t first = list.shapes.empty() ? 0 : list.shapes.back().endIndex;
    list.shapes.push_back({first, static_cast<uint32_t>(list.indices.size()), clip(), clip(), solid});
}

PixelBox Batcher::SolidPart(const Sprite::Region& region, const Rect& rect, const Paint& paint) const {
    // An empty box is the cautious answer, given whenever something behind might show. A
    // material's shader could do anything, so it rules a solid part out.
    if (material || paint.color.a < 1 || paint.additive > 0 || !region.texture->IsSolid(region.uv)) return {};
    const Vec4 &across = localToClip[0], &up = localToClip[1];
    // Accepts just scaling, mirroring and moving on screen. Under rotation, skew or perspective
    // the rectangle would not fill the box between its two corners.
    if (across.y != 0 || across.w != 0 || up.x != 0 || up.w != 0) return {};
    const Vec4 from = ToClip({rect.min(), 0}), to = ToClip({rect.max(), 0});
    // A corner outside the depth range means part of the rectangle may be cut away.
    if (std::abs(from.z) > from.w || std::abs(to.z) > to.w) return {};
    // ToPixels measures from the middle of the viewport, hence the centre. Mirroring can swap the
    // corners, so they are sorted below.
    const Vec2 a = ToPixels(from) + viewport.center(), b = ToPixels(to) + viewport.center();
    return PixelBox::Of(Rect::FromCorners(glm::min(a, b) + kEdgeDoubt, glm::max(a, b) - kEdgeDoubt))
        .Intersection(clip());
}

bool Batcher::IsVisible(std::span<const Vertex> vertices, const Paint& paint) const {
    if (paint.color.a <= 0) return false;
    // One bit for each side of the view, kept while all vertices so far lie beyond that side. A
    // vertex beyond the left and another beyond the top leave no bit, so the shape counts as
    // visible though it may miss the view. Comparing with w avoids a division.
    unsigned sidesAllAreBeyond = ~0u;
    for (const Vertex& vertex : vertices) {
        const Vec4 p = ToClip(vertex.position);
        sidesAllAreBeyond &= (p.x < -p.w) | (p.x > p.w) << 1 | (p.y < -p.w) << 2 | (p.y > p.w) << 3;
        if (sidesAllAreBeyond == 0) return true;
    }
    return false;
}

Vec4 Batcher::ToClip(const Vec3& position) const {
    return localToClip * Vec4(position, 1);
}

// Relative to the middle of the viewport: x = 1 with w = 2 in a width of 800 is 200 pixels. w must
// not be zero.
Vec2 Batcher::ToPixels(const Vec4& clipPosition) const {
    const float half = 0.5f / clipPosition.w;
    return {clipPosition.x * half * viewport.width, clipPosition.y * half * viewport.height};
}

float Batcher::Density(const Sprite& sprite, std::span<const Vertex> vertices,
                       std::span<const uint16_t> indices) const {
    for (size_t first = 0; first + 2 < indices.size(); first += 3) {
        const Vertex &a = vertices[indices[first]], &b = vertices[indices[first + 1]],
                     &c = vertices[indices[first + 2]];
        // Both areas are doubled, so the factor cancels: a 64 by 64 picture over 128 by 128 pixels
        // gives the root of 4, which is 2.
        const float units = DoubledArea(a.uv, b.uv, c.uv) * sprite.size().x * sprite.size().y;
        const float pixels =
            DoubledArea(ToPixels(ToClip(a.position)), ToPixels(ToClip(b.position)), ToPixels(ToClip(c.position)));
        if (units > 0 && pixels > 0) return std::sqrt(pixels / units);
    }
    return 0;
}

void Batcher::AppendRect(const Sprite::Region& region, const Rect& rect, const Rect& uv, const Paint& paint) {
    Append(region, CornersOf(rect, uv), kQuadIndices, paint);
}

void Batcher::Append(const Sprite::Region& region, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                     const Paint& paint) {
    // The flush has to come before the texture, usesEffects and the first vertex number are set:
    // it records the old texture, resets the flag and may empty the list.
    if (region.texture != texture) {
        Flush();
        texture = region.texture;
        Atlas::NoteDrawn(*texture);
    }
    usesEffects |= paint.flash.a > 0 || paint.grey > 0 || !IsBlack(paint.dark) || !IsBlack(paint.glow);

    const auto first = static_cast<uint32_t>(list.vertices.size());
    for (const uint16_t index : indices) list.indices.push_back(first + index);

    const float unflashed = 1 - paint.flash.a;
    // Without a flash or glow, offset alone comes to dark, and factor plus offset to the tint,
    // before alpha. A tint of 1 with dark 0.2 gives 0.8 and 0.2. A full flash makes factor zero;
    // glow is added undimmed.
    const Color offset = paint.dark * unflashed + paint.flash * paint.flash.a + paint.glow;
    const Rect& uv = region.uv;
    for (const Vertex& vertex : vertices) {
        const Color tint = vertex.color * paint.color;
        const Color factor = (tint - paint.dark) * (unflashed * tint.a);
        // Colours are multiplied by alpha already. With additive at 1 the alpha is 0 and the
        // colour stays, which under premultiplied blending adds to what is behind. Grey travels in
        // the offset's spare fourth place.
        list.vertices.push_back({ToClip(vertex.position),
                                 {uv.x + vertex.uv.x * uv.width, uv.y + vertex.uv.y * uv.height},
                                 {factor.r, factor.g, factor.b, tint.a * (1 - paint.additive)},
                                 {offset.r * tint.a, offset.g * tint.a, offset.b * tint.a, paint.grey}});
    }
}
