#pragma once

#include "engine/scene/RectTransform.h"

class ScrollView;

// Beside a vertical ScrollView: a long list of items of different heights, shown through a small pool of objects. Item
// i always lives in slot i modulo the size of the pool.
class PoolingSystemScrollRect : public Component {
public:
    // Scrolls to the top.
    void InitData(const List<float>& heightsList);
    // Takes the whole, longer list. A reader near the end is taken along to it.
    void AddNewItem(const List<float>& heightsList);
    // 1 is the top.
    void GoToPosition(float val);

    FIELDS(itemTemplate, topPadding, bottomPadding, itemSpacing, minItemHeight, restsOnBottom)

    // Asks for an item to be shown in an object, perhaps not for the first time.
    Event<int, GameObject&> OnFill;

private:
    void OnUpdate() override;

    ScrollView& scrollRect() const;
    void CalcSizesPositionsVertical(const List<float>& heights);
    void CreateItemsList();
    bool IsNearTheEnd() const;
    void KeepTheEndThroughAResize();
    bool HasScrolledPast(int index) const;
    void FillWindow();
    void Fill(int index);

    Ref<GameObject> itemTemplate;
    int topPadding = 10;
    int bottomPadding = 10;
    int itemSpacing = 2;
    float minItemHeight = 135;
    // A list that is shorter than the view lies at its bottom.
    bool restsOnBottom = false;
    List<Ref<GameObject>> pooledObjectList;
    // The first item that has an object.
    int _previousPosition = 0;
    List<float> itemsHeights;
    // Of each item's top, downward from the content's and so negative.
    List<float> itemsPositions;
    // As of the last frame.
    float viewHeight = 0;
    bool wasNearTheEnd = false;
};
