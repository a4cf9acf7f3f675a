/*
 * Lays a long list out by arithmetic and moves a ring of pooled objects along it as the view
 * scrolls. New heights are first turned into item positions and a content height, and then the
 * window of items that starts at _previousPosition is filled. From then on a frame shifts that
 * window by at most one item, which refills the one slot that falls free.
 */
#include "ui/widgets/layout/PoolingSystemScrollRect.h"

#include "engine/ui/widgets/ScrollView.h"

REGISTER_COMPONENT(PoolingSystemScrollRect)

namespace {

constexpr int kSpareItems = 4;
// How far above the view an item keeps its object.
constexpr float kKeptMargin = 300;
constexpr float kNearTheEnd = 0.1f;

}  // namespace

ScrollView& PoolingSystemScrollRect::scrollRect() const {
    return *GetComponent<ScrollView>();
}

void PoolingSystemScrollRect::InitData(const List<float>& heightsList) {
    CalcSizesPositionsVertical(heightsList);
    RectTransform& content = *scrollRect().content();
    content.SetAnchoredPosition({content.anchoredPosition().x, 0});
    _previousPosition = 0;
    FillWindow();
}

void PoolingSystemScrollRect::AddNewItem(const List<float>& heightsList) {
    // Asked before the new heights go in, since they change the length that the answer depends on.
    const bool followsTheEnd = IsNearTheEnd();
    CalcSizesPositionsVertical(heightsList);
    // The list may have become shorter or empty; an empty one gives -1 here, which is raised to 0.
    _previousPosition = std::max(std::min(_previousPosition, itemsHeights.count() - 1), 0);
    followsTheEnd ? GoToPosition(0) : FillWindow();
}

void PoolingSystemScrollRect::GoToPosition(float val) {
    scrollRect().SetVerticalPosition(val);
    // A jump can cross many items, so the window is searched for from the top and filled at once
    // instead of one item a frame.
    _previousPosition = 0;
    while (_previousPosition + 1 < itemsHeights.count() && HasScrolledPast(_previousPosition)) ++_previousPosition;
    FillWindow();
}

void PoolingSystemScrollRect::CalcSizesPositionsVertical(const List<float>& heights) {
    itemsHeights = heights;
    itemsPositions.clear();
    float length = topPadding + bottomPadding + itemSpacing * std::max(heights.count() - 1, 0);
    for (const float height : heights) length += height;
    // Three items of 100 with the default paddings and spacing take 20 + 4 + 300 = 324. In a view
    // of 400 that leaves a gap of 76, and the first item's top lies at -86.
    const float gap = restsOnBottom ? std::max(scrollRect().viewport().size().y - length, 0.f) : 0;
    float top = topPadding + gap;
    for (const float height : heights) {
        itemsPositions.push_back(-top);
        top += height + itemSpacing;
    }
    scrollRect().content()->SetHeight(length + gap);
}

void PoolingSystemScrollRect::CreateItemsList() {
    // Enough for two heights of this rect in the smallest items: 1350 with items of 135 gives 20 +
    // 4 = 24 objects.
    const int size = Math::RoundToInt(2 * rectTransform().size().y / minItemHeight) + kSpareItems;
    while (pooledObjectList.count() < size) {
        pooledObjectList.push_back(Instantiate(itemTemplate, &scrollRect().content()->gameObject()));
        RectTransform& rect = pooledObjectList.back()->rectTransform();
        // With the pivot on the top edge, an item's position is simply that of its top.
        rect.SetPivot({0.5f, 1});
        rect.SetAnchors({0, 1}, {1, 1});
        rect.SetOffsets({}, {});
    }
}

// One item a frame, so a fling costs no more than a slow scroll.
void PoolingSystemScrollRect::OnUpdate() {
    if (itemsHeights.empty()) return;
    KeepTheEndThroughAResize();
    if (_previousPosition + 1 < itemsHeights.count() && HasScrolledPast(_previousPosition)) {
        // With 24 objects, item 27 takes slot 3 just as item 3 leaves it. Scrolling back gives the
        // slot to item 3 again.
        Fill(_previousPosition++ + pooledObjectList.count());
    } else if (_previousPosition > 0 && !HasScrolledPast(_previousPosition - 1)) {
        Fill(--_previousPosition);
    }
}

bool PoolingSystemScrollRect::IsNearTheEnd() const {
    const bool fits = scrollRect().content()->size().y <= scrollRect().viewport().size().y;
    return fits || scrollRect().verticalPosition() < kNearTheEnd;
}

void PoolingSystemScrollRect::KeepTheEndThroughAResize() {
    const float height = scrollRect().viewport().size().y;
    // The exchange comes first so that the new height is stored even when the reader was
    // elsewhere. Last frame's answer is used because the resize itself can alter the present one.
    if (std::exchange(viewHeight, height) != height && wasNearTheEnd) GoToPosition(0);
    wasNearTheEnd = IsNearTheEnd();
}

bool PoolingSystemScrollRect::HasScrolledPast(int index) const {
    const float bottom = -itemsPositions[index] + itemsHeights[index];
    // With the default spacing an item gives up its object once its bottom is more than 304 above
    // the top of the view.
    return scrollRect().content()->anchoredPosition().y - bottom > kKeptMargin + 2 * itemSpacing;
}

void PoolingSystemScrollRect::FillWindow() {
    if (pooledObjectList.empty()) CreateItemsList();
    for (int i = 0; i < pooledObjectList.count(); ++i) Fill(_previousPosition + i);
}

void PoolingSystemScrollRect::Fill(int index) {
    GameObject& slot = *pooledObjectList[index % pooledObjectList.count()];
    // Near the end of the list the window reaches past the last item, and the slots left over are
    // switched off.
    slot.SetActive(itemsHeights.HasIndex(index));
    if (!slot.activeSelf()) return;
    slot.rectTransform().SetAnchoredPosition({0, itemsPositions[index]});
    slot.rectTransform().SetHeight(itemsHeights[index]);
    slot.SetName(std::to_string(index));
    OnFill(index, slot);
}
