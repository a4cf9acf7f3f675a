/*
 * Shows a long grid with few objects by giving each slot the index of a cell in view. Refresh runs
 * at every late update and stops early while the window is unchanged. Otherwise it frees the slots
 * that left the window, fills the missing indices and hides the slots that stay free. Reload frees
 * all slots first, so that the source sets up every cell in view again.
 */
#include "engine/ui/widgets/PooledGrid.h"

#include "engine/ui/RectGeometry.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/ScrollView.h"

REGISTER_COMPONENT(PooledGrid)

void PooledGrid::Reload() {
    for (Slot& slot : slots) Release(slot);
    cellCount = source() ? source()->numberOfCells() : 0;
    // An empty window has no columns and so differs from the wanted one, which gets Refresh past
    // its early return.
    window = {};
    FitContent();
    scrollView().SetVerticalPosition(scrollView().verticalPosition());
    Refresh();
}

Ref<GameObject> PooledGrid::CellAt(int index) const {
    const int found = slots.FindIndex([&](const Slot& slot) { return slot.index == index; });
    // Free slots carry kFree as their index, so asking for -1 would otherwise find one of them.
    return index == kFree || found < 0 ? nullptr : slots[found].object;
}

List<Ref<GameObject>> PooledGrid::VisibleCells() const {
    List<Ref<GameObject>> cells;
    for (int index = window.first; index < window.end; ++index) cells.push_back(CellAt(index));
    return cells;
}

void PooledGrid::ScrollToCell(int index) {
    const float viewHeight = scrollView().viewport().size().y;
    const int row = index / ColumnCount();
    const float middle = padding.top + static_cast<float>(row) * (cellSize.y + spacing.y) + cellSize.y / 2;
    // Position 1 is the top and 0 the bottom. With 13 rows of 200 and a view of 600, row 6 has its
    // middle at 1300, which gives 1 - 1000 / 2000 = 0.5.
    scrollView().SetVerticalPosition(1 - (middle - viewHeight / 2) / (content().size().y - viewHeight));
    Refresh();
}

ScrollView& PooledGrid::scrollView() const {
    return *GetComponent<ScrollView>();
}

RectTransform& PooledGrid::content() const {
    return *Ref(scrollView().content());
}

int PooledGrid::ColumnCount() const {
    if (columns_ > 0) return columns_;
    return CellsFitting(content().size().x - padding.Total(kHorizontal), cellSize.x, spacing.x);
}

PooledGrid::Window PooledGrid::WindowInView() const {
    const Rect view = scrollView().viewport().rect();
    const float scale = content().localScale().y;
    const float scrolled = RectGeometry::BoundsIn(content(), scrollView().viewport()).max().y - view.max().y;
    const float rowHeight = cellSize.y + spacing.y;
    const int across = ColumnCount();
    const auto firstOfRow = [&](float row) { return Math::Clamp(Math::TruncateToInt(row * across), 0, cellCount); };
    // Partly visible rows count. Scrolled by 300 with a view of 500, rows of 200 and 3 columns,
    // rows 1 to 3 are in view, so the window runs from 3 up to but not including 12.
    return {firstOfRow(std::floor((scrolled / scale - padding.top) / rowHeight)),
            firstOfRow(std::ceil(((scrolled + view.height) / scale - padding.top) / rowHeight)), across,
            content().size().x};
}

void PooledGrid::FitContent() {
    // Rounds up: 10 cells in 4 columns take 3 rows.
    const int rows = (cellCount + ColumnCount() - 1) / ColumnCount();
    content().SetHeight(CellsExtent(rows, cellSize.y, spacing.y) + padding.Total(kVertical));
}

void PooledGrid::Refresh() {
    // Once the source is destroyed, a count of 0 empties the window and so frees every slot.
    if (!source()) cellCount = 0;
    const Window wanted = WindowInView();
    if (wanted == window) return;
    window = wanted;
    FitContent();
    // Freeing comes before filling, so that cells scrolled out are reused before any are copied.
    for (Slot& slot : slots) {
        if (slot.index < window.first || slot.index >= window.end) Release(slot);
    }
    for (int index = window.first; index < window.end; ++index) {
        if (!CellAt(index)) Guard([&] { Fill(index); });
    }
    for (const Slot& slot : slots) slot.index == kFree ? slot.object->SetActive(false) : Position(slot);
}

void PooledGrid::Release(Slot& slot) {
    // A slot that is already free returns here, so the source hears of each release once.
    if (std::exchange(slot.index, kFree) == kFree || !source()) return;
    Guard([&] { source()->cellWillBeRepurposed(*slot.object); });
}

void PooledGrid::Fill(int index) {
    int free = slots.FindIndex([](const Slot& slot) { return slot.index == kFree; });
    if (free < 0) {
        free = slots.count();
        slots.push_back({Instantiate(cell, &content().gameObject()), kFree});
    }
    slots[free].index = index;
    Position(slots[free]);
    GameObject& object = *slots[free].object;
    object.SetActive(true);
    source()->cellSetup(index, object);
}

void PooledGrid::Position(const Slot& slot) const {
    const Vec2 step(slot.index % window.columns, slot.index / window.columns);
    // Centres the columns: 3 of 200 without spacing in a width of 650 leave 50, so the first
    // starts at 25.
    const float spare = window.width - padding.Total(kHorizontal) - CellsExtent(window.columns, cellSize.x, spacing.x);
    const Vec2 start = Vec2(padding.left + spare / 2, padding.top) + step * (cellSize + spacing);
    for (const Axis axis : kBothAxes) {
        LayoutGroup::Place(slot.object->rectTransform(), axis, start[axis], cellSize[axis]);
    }
}
