#pragma once

#include <memory>

#include "engine/render/Renderer.h"

// Triangles in an object's own space. Both sides are drawn.
struct Mesh {
    // The corners go round the quad.
    void AddQuad(const std::array<Vertex, 4>& corners);

    List<Vertex> vertices;
    List<uint16_t> indices;
};

// Draws a mesh made in code. Its picture repeats where the uv leaves 0..1.
class MeshRenderer : public Renderer {
public:
    void Draw(Batcher& batcher) override;

    DERIVED_FIELDS(Renderer, sprite, color)

    Mesh mesh;
    // The picture is the texture, or else the sprite, or else plain white.
    std::shared_ptr<const Texture> texture;
    const Sprite* sprite = nullptr;
    Color color;
};
