#pragma once

#include "engine/ui/layout/LayoutGroup.h"

// How many cells fit side by side in a length, which is at least one, and the length that a number of them takes.
int CellsFitting(float length, float cell, float spacing);
float CellsExtent(int count, float cell, float spacing);

// Gives the children one size and places them row by row, from the top left.
class GridLayout : public LayoutGroup {
public:
    GridLayout() : LayoutGroup(Alignment::Top) {}

    Vec2 cellSize() const { return cellSize_; }
    void SetCellSize(Vec2 size) { Change(cellSize_, size); }
    Vec2 spacing() const { return spacing_; }
    void SetSpacing(Vec2 spacing) { Change(spacing_, spacing); }
    // 0 is as many as `rows` needs, or else as many as fit.
    int columns() const { return columns_; }
    void SetColumns(int columns) { Change(columns_, columns); }

    void Arrange(Axis axis) override;

    DERIVED_FIELDS(LayoutGroup, cellSize_, spacing_, columns_, rows, alignLastRow)

protected:
    float ChildrenExtent(Axis axis) const override;

private:
    int ColumnsFor(int cellCount) const;

    Vec2 cellSize_{100};
    Vec2 spacing_{0};
    int columns_ = 0;
    int rows = 0;
    // Aligns a short last row by itself, instead of keeping it in the columns.
    bool alignLastRow = false;
};
