#pragma once

#include "engine/scene/Component.h"

// Gives the MeshRenderer beside it a patch of the unit sphere whose edges fade out. No scene holds it.
class CurvedPlane : public Component {
public:
    void GenerateMesh();

    FIELDS(segmentsX, segmentsY, xRange, yRange)

private:
    void OnStart() override { GenerateMesh(); }

    int segmentsX = 8;
    int segmentsY = 8;
    // Degrees around the vertical axis, and down from the top.
    Vec2 xRange{0, 180};
    Vec2 yRange{45, 135};
};
