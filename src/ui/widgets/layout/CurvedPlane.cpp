/*
 * Builds a grid of points on the unit sphere from two ranges of angles, joins them into triangles
 * and hands the mesh to the MeshRenderer beside it.
 */
#include "ui/widgets/layout/CurvedPlane.h"

#include "engine/render/renderers/MeshRenderer.h"

REGISTER_COMPONENT(CurvedPlane)

void CurvedPlane::GenerateMesh() {
    Mesh mesh;
    for (int row = 0; row <= segmentsY; ++row) {
        for (int column = 0; column <= segmentsX; ++column) {
            const Vec2 uv = Vec2(column, row) / Vec2(segmentsX, segmentsY);
            const float around = Math::Lerp(xRange.x, xRange.y, uv.x) * Math::kDegToRad;
            const float down = Math::Lerp(yRange.x, yRange.y, uv.y) * Math::kDegToRad;
            const bool onBorder = row == 0 || row == segmentsY || column == 0 || column == segmentsX;
            const Vec3 position(std::sin(down) * std::cos(around), std::cos(down), std::sin(down) * std::sin(around));
            mesh.vertices.push_back({position, uv, Colors::kWhite.WithAlpha(onBorder ? 0 : 1)});
            // The quad made here lies to the left of the vertex and below it, so the first column
            // and the last row have none. 8 by 8 segments give 81 vertices and 64 quads.
            if (row == segmentsY || column == 0) continue;
            const int here = column + row * (segmentsX + 1);
            const int below = here + segmentsX + 1;
            // Indices are 16 bits wide, so the grid can hold at most 65536 vertices.
            for (const int index : {here - 1, below - 1, here, below, here, below - 1})
                mesh.indices.push_back(static_cast<uint16_t>(index));
        }
    }
    GetComponent<MeshRenderer>()->mesh = std::move(mesh);
}
