#include "engine/ui/layout/GridLayout.h"

REGISTER_COMPONENT(GridLayout)

int CellsFitting(float length, float cell, float spacing) {
    constexpr float kRoundingSlack = 0.01f;
    return cell + spacing > 0 ? std::max(Math::FloorToInt((length + spacing + kRoundingSlack) / (cell + spacing)), 1)
                              : 1;
}

float CellsExtent(int count, float cell, float spacing) {
    return count > 0 ? static_cast<float>(count) * (cell + spacing) - spacing : 0;
}

int GridLayout::ColumnsFor(int cellCount) const {
    if (columns_ > 0) return columns_;
    if (rows > 0) return std::max((cellCount + rows - 1) / rows, 1);
    return CellsFitting(InnerSize(kHorizontal), cellSize_.x, spacing_.x);
}

float GridLayout::ChildrenExtent(Axis axis) const {
    const int count = CountArranged();
    const int across = ColumnsFor(count);
    const int cells = axis == kHorizontal ? std::min(across, count) : (count + across - 1) / across;
    return CellsExtent(cells, cellSize_[axis], spacing_[axis]);
}

void GridLayout::Arrange(Axis axis) {
    const int count = CountArranged();
    const int across = ColumnsFor(count);
    const int inLastRow = count % across;
    float extent = ChildrenExtent(axis);
    int index = 0;
    ForEachArranged([&](const GameObject& child) {
        if (alignLastRow && axis == kHorizontal && index == count - inLastRow) {
            extent = CellsExtent(inLastRow, cellSize_.x, spacing_.x);
        }
        const int step = axis == kHorizontal ? index % across : index / across;
        const float start = AlignedStart(extent, axis) + static_cast<float>(step) * (cellSize_ + spacing_)[axis];
        Place(child.rectTransform(), axis, start, cellSize_[axis]);
        ++index;
    });
}
