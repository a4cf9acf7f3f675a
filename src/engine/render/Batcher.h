#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/render/Sprite.h"

class Material;
class Texture;
struct DrawList;
struct PixelBox;

// How a picture is coloured. It travels in the vertices, so changing it never ends a batch.
struct Paint {
    Color color;
    // Takes the place of the picture's colours, by as much as its alpha.
    Color flash = Colors::kClear;
    // What the picture's black becomes.
    Color dark = Colors::kBlack;
    // Both from 0 to 1.
    float grey = 0;
    float additive = 0;
    // Added to the picture's colours; its alpha is not used.
    Color glow = Colors::kBlack;
};

// A corner of a triangle. `uv` runs over the picture from (0, 0) at its lower left to (1, 1).
struct Vertex {
    Vec3 position;
    Vec2 uv;
    Color color;
};

// Gathers triangles and draws them in the order given, in as few calls as it can. Only a change of atlas page, clip
// rectangle or material ends a batch. A null sprite is plain white; a texture is drawn through its `sprite()`.
class Batcher {
public:
    static constexpr Rect kWholePicture{0, 0, 1, 1};

    Batcher();
    // This one draws nothing, and leaves its batches in `list`.
    explicit Batcher(DrawList& list);
    ~Batcher();

    // Starts drawing into `viewport`, in pixels of the current target, with no transform, clip or material.
    void Begin(const Mat4& viewProjection, const Rect& viewport);
    // The same, with positions in pixels from the lower left corner.
    void BeginPixels(Vec2 targetSize);
    void Flush();
    // Makes the whole viewport that colour.
    void Fill(Color color);

    // From the positions given below to the world, or to screen pixels in an overlay.
    void SetTransform(const Mat4& localToWorld);
    // How many pixels one unit covers at the origin of the current transform.
    float PixelsPerUnit() const;
    // Null is the standard shader. The material has to live until the next change of material.
    void SetMaterial(const Material* material);
    // In pixels from the lower left corner. Nested clips intersect.
    void PushClip(const Rect& pixels);
    void PopClip();

    void Draw(const Sprite* sprite, const Rect& rect, const Paint& paint = {}, const Rect& uv = kWholePicture);
    // Nine-sliced. One unit of the sprite's border covers `borderScale` units, or less where the rectangle is too
    // small.
    void DrawSliced(const Sprite* sprite, const Rect& rect, const Paint& paint = {}, float borderScale = 1);
    // Repeats from the lower left corner.
    void DrawTiled(const Sprite* sprite, const Rect& rect, Vec2 tileSize, const Paint& paint = {});
    // The corners go round the quad, in either direction.
    void DrawQuad(const Sprite* sprite, const std::array<Vertex, 4>& corners, const Paint& paint = {});
    void DrawTriangles(const Sprite* sprite, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                       const Paint& paint = {});

    // Counted since the program started.
    static int drawCalls();

private:
    Vec2 ToPixels(const Vec4& clipPosition) const;
    Vec4 ToClip(const Vec3& position) const;
    bool IsVisible(std::span<const Vertex> vertices, const Paint& paint) const;
    // Screen pixels to one unit of the sprite, judged by the first triangle that has an area.
    float Density(const Sprite& sprite, std::span<const Vertex> vertices, std::span<const uint16_t> indices) const;
    const Sprite::Region& RegionFor(const Sprite* sprite, std::span<const Vertex> vertices,
                                    std::span<const uint16_t> indices) const;
    void AppendRect(const Sprite::Region& region, const Rect& rect, const Rect& uv, const Paint& paint);
    void Append(const Sprite::Region& region, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                const Paint& paint);
    // Makes one shape of what has been appended since the last.
    void EndShape(const PixelBox& solid);
    // The pixels behind which nothing can be seen, once the picture is drawn over `rect`.
    PixelBox SolidPart(const Sprite::Region& region, const Rect& rect, const Paint& paint) const;
    PixelBox clip() const;

    std::unique_ptr<DrawList> ownList;
    DrawList& list;
    Mat4 viewProjection;
    Mat4 localToClip;
    Rect viewport;
    std::vector<Rect> clips;
    const Material* material = nullptr;
    const Texture* texture = nullptr;
    bool usesEffects = false;
};
