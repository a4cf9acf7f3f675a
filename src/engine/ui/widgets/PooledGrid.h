#pragma once

#include "engine/ui/CanvasElement.h"
#include "engine/ui/layout/LayoutTypes.h"

class ScrollView;

// What a pooled grid shows.
class GridDataSource {
public:
    virtual int numberOfCells() = 0;
    virtual void cellSetup(int index, GameObject& cell) = 0;
    // The cell is about to be hidden, or to show another index.
    virtual void cellWillBeRepurposed(GameObject& cell) {}

protected:
    ~GridDataSource() = default;
};

// Fills the content of the vertical scroll view on its object with a grid of any length, by keeping cells only for the
// rows in view and handing them on as it scrolls.
class PooledGrid : public CanvasElement {
public:
    // The source is a component; the grid empties when that is destroyed.
    template <std::derived_from<GridDataSource> Source>
    void SetDataSource(Source* source) {
        sourceComponent = source;
        Reload();
    }
    // Asks for the number of cells again and refills those in view. It keeps the cell objects, and the scroll position
    // as far as the new length allows.
    void Reload();

    // Null for an index that is out of view.
    Ref<GameObject> CellAt(int index) const;
    List<Ref<GameObject>> VisibleCells() const;
    // Brings the cell's row to the middle of the view.
    void ScrollToCell(int index);
    void SetColumns(int columns) { columns_ = columns; }
    int ColumnCount() const;

    void OnLateUpdate() override { Refresh(); }

    FIELDS(cell, cellSize, spacing, padding, columns_)

private:
    struct Slot {
        Ref<GameObject> object;
        int index;
    };
    static constexpr int kFree = -1;

    // What the cells in use were placed for.
    struct Window {
        int first = 0, end = 0, columns = 0;
        float width = 0;

        bool operator==(const Window&) const = default;
    };

    GridDataSource* source() const { return dynamic_cast<GridDataSource*>(sourceComponent.get()); }
    ScrollView& scrollView() const;
    RectTransform& content() const;
    Window WindowInView() const;
    void FitContent();
    void Refresh();
    void Release(Slot& slot);
    void Fill(int index);
    void Position(const Slot& slot) const;

    // Copied for each cell.
    Ref<GameObject> cell;
    Vec2 cellSize{200};
    Vec2 spacing{0};
    Padding padding;
    // 0 is as many as fit.
    int columns_ = 0;

    Ref<Component> sourceComponent;
    int cellCount = 0;
    List<Slot> slots;
    Window window;
};
