#include "engine/render/Batcher.h"

#include <GLES3/gl3.h>

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Context.h"
#include "engine/render/gl/Shader.h"

namespace {

constexpr std::array<uint16_t, 6> kQuadIndices{0, 1, 2, 0, 2, 3};
constexpr int kMostTilesAlongSide = 256;

int drawCallCount = 0;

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
    return {start, start + low, start + length - high, start + length};
}

bool IsBlack(const Color& color) {
    return color.r == 0 && color.g == 0 && color.b == 0;
}

void BindStreamBuffers() {
    static const std::array<GLuint, 2> buffers = [] {
        std::array<GLuint, 2> made;
        glGenBuffers(made.size(), made.data());
        return made;
    }();
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
}

}  // namespace

int Batcher::drawCalls() {
    return drawCallCount;
}

void Batcher::Begin(const Mat4& newViewProjection, const Rect& newViewport) {
    GlContext::Ensure();
    Flush();
    viewProjection = localToClip = newViewProjection;
    viewport = newViewport;
    material = nullptr;
    clips.clear();
    ApplyClip();
    glViewport(Math::RoundToInt(viewport.x), Math::RoundToInt(viewport.y), Math::RoundToInt(viewport.width),
               Math::RoundToInt(viewport.height));
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    BindStreamBuffers();
    const auto describe = [](GLuint attribute, int floats, size_t offset) {
        glEnableVertexAttribArray(attribute);
        glVertexAttribPointer(attribute, floats, GL_FLOAT, GL_FALSE, sizeof(GpuVertex),
                              reinterpret_cast<void*>(offset));
    };
    describe(0, 4, offsetof(GpuVertex, position));
    describe(1, 2, offsetof(GpuVertex, uv));
    describe(2, 4, offsetof(GpuVertex, multiply));
    describe(3, 4, offsetof(GpuVertex, add));
}

void Batcher::BeginPixels(Vec2 targetSize) {
    Mat4 pixelsToClip(1);
    pixelsToClip[0][0] = 2 / targetSize.x;
    pixelsToClip[1][1] = 2 / targetSize.y;
    pixelsToClip[2][2] = 0;
    pixelsToClip[3] = {-1, -1, 0, 1};
    Begin(pixelsToClip, Rect::FromCorners({0, 0}, targetSize));
}

void Batcher::Flush() {
    if (pendingIndices.empty()) return;
    // Most batches need no more than a tint, and a software renderer feels every instruction.
    const std::string_view ordinary = usesEffects ? "standard" : "tint";
    Shader::Get(material ? material->shader : ordinary).Use(material);
    texture->Bind();
    glBufferData(GL_ARRAY_BUFFER, pendingVertices.size() * sizeof(GpuVertex), pendingVertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, pendingIndices.size() * sizeof(uint32_t), pendingIndices.data(),
                 GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, pendingIndices.size(), GL_UNSIGNED_INT, nullptr);
    ++drawCallCount;
    pendingVertices.clear();
    pendingIndices.clear();
    usesEffects = false;
}

void Batcher::SetTransform(const Mat4& localToWorld) {
    localToClip = viewProjection * localToWorld;
}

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

void Batcher::PushClip(const Rect& pixels) {
    Flush();
    clips.push_back(pixels.Intersection(clips.empty() ? viewport : clips.back()));
    ApplyClip();
}

void Batcher::PopClip() {
    Flush();
    if (!clips.empty()) clips.pop_back();
    ApplyClip();
}

void Batcher::ApplyClip() const {
    if (clips.empty()) return glDisable(GL_SCISSOR_TEST);
    const Rect& clip = clips.back();
    const int left = Math::RoundToInt(clip.x), bottom = Math::RoundToInt(clip.y);
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, bottom, Math::RoundToInt(clip.max().x) - left, Math::RoundToInt(clip.max().y) - bottom);
}

void Batcher::Draw(const Sprite* sprite, const Rect& rect, const Paint& paint, const Rect& uv) {
    DrawQuad(sprite, CornersOf(rect, uv), paint);
}

void Batcher::DrawSliced(const Sprite* sprite, const Rect& rect, const Paint& paint, float borderScale) {
    if (!sprite || !sprite->hasBorder()) return Draw(sprite, rect, paint);
    if (rect.width <= 0 || rect.height <= 0 || !IsVisible(CornersOf(rect, kWholePicture), paint)) return;
    const auto [left, bottom, right, top] = sprite->border();
    const Vec2 size = sprite->size();
    const Vec2 scale = glm::min(Vec2(borderScale), rect.size() / Vec2(left + right, bottom + top));
    const auto xs = SliceLines(rect.x, rect.width, left * scale.x, right * scale.x);
    const auto ys = SliceLines(rect.y, rect.height, bottom * scale.y, top * scale.y);
    const auto us = SliceLines(0, 1, left / size.x, right / size.x);
    const auto vs = SliceLines(0, 1, bottom / size.y, top / size.y);

    const Sprite::Region& region = sprite->RegionFor(PixelsPerUnit() * borderScale);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            if (xs[column] >= xs[column + 1] || ys[row] >= ys[row + 1]) continue;
            AppendRect(region, Rect::FromCorners({xs[column], ys[row]}, {xs[column + 1], ys[row + 1]}),
                       Rect::FromCorners({us[column], vs[row]}, {us[column + 1], vs[row + 1]}), paint);
        }
    }
}

void Batcher::DrawTiled(const Sprite* sprite, const Rect& rect, Vec2 tileSize, const Paint& paint) {
    if (!sprite) return Draw(sprite, rect, paint);
    if (rect.width <= 0 || rect.height <= 0 || !IsVisible(CornersOf(rect, kWholePicture), paint)) return;
    tileSize = glm::max(tileSize, rect.size() / float(kMostTilesAlongSide));
    const Vec2 tiles = rect.size() / tileSize;
    const Vec2 stretch = tileSize / sprite->size();
    const Sprite::Region& region = sprite->RegionFor(PixelsPerUnit() * std::sqrt(stretch.x * stretch.y));
    for (int row = 0; row < tiles.y; ++row) {
        for (int column = 0; column < tiles.x; ++column) {
            const Vec2 start(column, row);
            const Vec2 end = glm::min(start + 1.f, tiles);
            AppendRect(region, Rect::FromCorners(rect.min() + start * tileSize, rect.min() + end * tileSize),
                       Rect::FromCorners({0, 0}, end - start), paint);
        }
    }
}

void Batcher::DrawQuad(const Sprite* sprite, const std::array<Vertex, 4>& corners, const Paint& paint) {
    DrawTriangles(sprite, corners, kQuadIndices, paint);
}

void Batcher::DrawTriangles(const Sprite* sprite, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                            const Paint& paint) {
    for (const uint16_t index : indices) {
        if (index >= vertices.size()) ThrowBadIndex(index, vertices.size());
    }
    if (indices.size() < 3 || !IsVisible(vertices, paint)) return;
    const Sprite::Region& region =
        sprite ? sprite->RegionFor(Density(*sprite, vertices, indices)) : Sprite::White()->RegionFor(1);
    Append(region, vertices, indices, paint);
}

bool Batcher::IsVisible(std::span<const Vertex> vertices, const Paint& paint) const {
    if (paint.color.a <= 0) return false;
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

Vec2 Batcher::ToPixels(const Vec4& clipPosition) const {
    const float half = 0.5f / clipPosition.w;
    return {clipPosition.x * half * viewport.width, clipPosition.y * half * viewport.height};
}

float Batcher::Density(const Sprite& sprite, std::span<const Vertex> vertices,
                       std::span<const uint16_t> indices) const {
    for (size_t first = 0; first + 2 < indices.size(); first += 3) {
        const Vertex &a = vertices[indices[first]], &b = vertices[indices[first + 1]],
                     &c = vertices[indices[first + 2]];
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
    if (region.texture != texture) Flush();
    texture = region.texture;
    usesEffects |= paint.flash.a > 0 || paint.grey > 0 || !IsBlack(paint.dark) || !IsBlack(paint.glow);

    const auto first = static_cast<uint32_t>(pendingVertices.size());
    for (const uint16_t index : indices) pendingIndices.push_back(first + index);

    const float unflashed = 1 - paint.flash.a;
    const Color offset = paint.dark * unflashed + paint.flash * paint.flash.a + paint.glow;
    const Rect& uv = region.uv;
    for (const Vertex& vertex : vertices) {
        const Color tint = vertex.color * paint.color;
        const Color factor = (tint - paint.dark) * (unflashed * tint.a);
        pendingVertices.push_back({ToClip(vertex.position),
                                   {uv.x + vertex.uv.x * uv.width, uv.y + vertex.uv.y * uv.height},
                                   {factor.r, factor.g, factor.b, tint.a * (1 - paint.additive)},
                                   {offset.r * tint.a, offset.g * tint.a, offset.b * tint.a, paint.grey}});
    }
}
