#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/render/gl/PixelBox.h"
#include "engine/render/gl/Shader.h"

// What a batcher has gathered, ready for the graphics card. The textures have to live until it is drawn.
struct DrawList {
    // The colour drawn is texel * multiply + texel alpha * add, premultiplied; the last of `add` is the greyness.
    struct GpuVertex {
        Vec4 position;
        Vec2 uv;
        Vec4 multiply;
        Vec4 add;
    };

    // A picture, a letter or a stretch of a mesh.
    struct Shape {
        uint32_t firstIndex = 0;
        uint32_t endIndex = 0;
        // All that drawing it can paint over.
        PixelBox extent;
        // Nothing of it is seen outside these.
        PixelBox bounds;
        // Where it lets nothing through.
        PixelBox solid;
    };

    // Shapes that one call can draw.
    struct Batch {
        PixelBox viewport;
        PixelBox clip;
        // With a fill, its one shape is the whole target in that colour, and it has no texture or shader.
        std::optional<Color> fill;
        const Texture* texture = nullptr;
        const Shader* shader = nullptr;
        std::vector<Shader::Argument> arguments;
        size_t firstShape = 0;
        size_t endShape = 0;
    };

    std::span<Shape> ShapesOf(const Batch& batch) {
        return std::span(shapes).subspan(batch.firstShape, batch.endShape - batch.firstShape);
    }

    // Draws what lies in those areas of the current target, which must not overlap.
    void Draw(std::span<const PixelBox> areas);
    void Clear();

    // Counted since the program started.
    static inline int drawCalls = 0;

    std::vector<GpuVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Shape> shapes;
    std::vector<Batch> batches;
};
