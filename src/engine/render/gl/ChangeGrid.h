#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/gl/DrawList.h"

// Finds what has to be drawn again. It cuts the screen into cells and gives each a fingerprint of the shapes seen in
// it: a cell whose fingerprint is that of the frame before still has the right pixels.
class ChangeGrid {
public:
    // All of its first frame counts as changed.
    ChangeGrid(int width, int height);

    void BeginFrame();
    // Takes in a list that lies behind those taken so far, and narrows its shapes' bounds to what can be seen of them.
    void AddBehind(DrawList& list);
    // Whether nothing further behind could be seen.
    bool IsCovered() const;
    // They do not overlap.
    std::vector<PixelBox> ChangedAreas() const;

private:
    struct Cell {
        // What the solid shapes in front leave of it.
        PixelBox open;
        uint64_t fingerprint = 0;
        uint64_t lastFingerprint = 0;
    };

    void AddShape(const DrawList& list, DrawList::Shape& shape, const DrawList::Batch& batch, uint64_t ofBatch);
    PixelBox BoxOf(int column, int row) const;

    PixelBox screen;
    int columns;
    int rows;
    std::vector<Cell> cells;
};
