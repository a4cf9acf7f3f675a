#include "missions/map/MapShapes.h"

REGISTER_COMPONENT(MapArea)
REGISTER_COMPONENT(MapLine)

void MapArea::OnCreate() {
    for (const Vec2& point : points) mesh.vertices.push_back({Vec3(point, 0)});
    for (const int index : triangles) {
        if (!points.HasIndex(index)) ThrowBadIndex(index, points.size());
        mesh.indices.push_back(static_cast<uint16_t>(index));
    }
}

void MapLine::OnCreate() {
    const float radius = width / 2;
    for (int i = 0; i < points.count(); ++i) {
        AddStrip(points[i] - Vec2(radius, 0), points[i] + Vec2(radius, 0), {0, radius}, 0, 1);
        if (i == 0) continue;
        const Vec2 along = Math::Normalized(points[i] - points[i - 1]);
        AddStrip(points[i - 1], points[i], Vec2(-along.y, along.x) * radius, 0.5f, 0.5f);
    }
}

void MapLine::AddStrip(Vec2 from, Vec2 to, Vec2 side, float uFrom, float uTo) {
    mesh.AddQuad({Vertex{Vec3(from - side, 0), {uFrom, 0}}, Vertex{Vec3(to - side, 0), {uTo, 0}},
                  Vertex{Vec3(to + side, 0), {uTo, 1}}, Vertex{Vec3(from + side, 0), {uFrom, 1}}});
}
