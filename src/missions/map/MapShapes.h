#pragma once

#include "engine/render/renderers/MeshRenderer.h"

// The land is drawn from outlines rather than from a picture, so that it is sharp at every zoom.

// A flat area, already cut into triangles.
class MapArea : public MeshRenderer {
public:
    DERIVED_FIELDS(MeshRenderer, points, triangles)

private:
    void OnCreate() override;

    List<Vec2> points;
    // Three indices of points for each.
    List<int> triangles;
};

// A line with round joins and ends. Its sprite is a disc, whose soft rim smooths the edges.
class MapLine : public MeshRenderer {
public:
    DERIVED_FIELDS(MeshRenderer, points, width)

private:
    void OnCreate() override;
    void AddStrip(Vec2 from, Vec2 to, Vec2 side, float uFrom, float uTo);

    List<Vec2> points;
    float width = 1;
};
