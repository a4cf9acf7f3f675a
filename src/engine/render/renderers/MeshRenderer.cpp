#include "engine/render/renderers/MeshRenderer.h"

#include "engine/render/Texture.h"

REGISTER_COMPONENT(MeshRenderer)

void Mesh::AddQuad(const std::array<Vertex, 4>& corners) {
    const int first = vertices.count();
    if (first + corners.size() > std::numeric_limits<uint16_t>::max()) throw GameError("the mesh is full");
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
}

void MeshRenderer::Draw(Batcher& batcher) {
    const Texture* picture = texture ? texture.get() : sprite ? sprite->texture() : nullptr;
    batcher.DrawTriangles(picture ? picture->sprite() : nullptr, mesh.vertices, mesh.indices, MakePaint(color));
}
