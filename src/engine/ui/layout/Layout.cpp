#include "engine/ui/layout/Layout.h"

#include <utility>

#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/layout/LayoutParts.h"
#include "engine/ui/layout/SizeFitter.h"

namespace {

List<Ref<GameObject>> dirtyLayoutRoots;
// A rebuild resizes what it visits, which must not ask for another.
const GameObject* rebuildingRoot = nullptr;
int layoutRebuilds = 0;

bool IsArrangedByParent(const GameObject& object) {
    return object.parent() && FindLayoutPart<LayoutGroup>(*object.parent()) && !LayoutElement::Ignores(object);
}

void ArrangeTree(GameObject& object, Axis axis) {
    if (auto* fitter = FindLayoutPart<SizeFitter>(object)) fitter->Guard([&] { fitter->Fit(axis); });
    if (auto* group = FindLayoutPart<LayoutGroup>(object)) group->Guard([&] { group->Arrange(axis); });
    for (int i = 0; i < object.childCount(); ++i) {
        if (object.child(i).activeSelf()) ArrangeTree(object.child(i), axis);
    }
}

float LargestWish(const GameObject& object, Axis axis) {
    float largest = LayoutSource::kNoPreference;
    for (Component* component : object.components()) {
        auto* source = component->enabled() ? dynamic_cast<LayoutSource*>(component) : nullptr;
        if (source)
            largest = std::max(largest, axis == kHorizontal ? source->PreferredWidth() : source->PreferredHeight());
    }
    return largest;
}

}  // namespace

namespace Layout {

void MarkDirty(GameObject& object) {
    if (!object.activeInHierarchy() || (rebuildingRoot && object.IsWithin(*rebuildingRoot))) return;
    GameObject* root = &object;
    while (IsArrangedByParent(*root)) root = root->parent();
    if (!FindLayoutPart<LayoutGroup>(*root) && !FindLayoutPart<SizeFitter>(*root)) return;
    if (!dirtyLayoutRoots.Contains(root)) dirtyLayoutRoots.push_back(root);
}

void RebuildNow(GameObject& object) {
    const GameObject* outer = std::exchange(rebuildingRoot, &object);
    for (const Axis axis : kBothAxes) ArrangeTree(object, axis);
    rebuildingRoot = outer;
    dirtyLayoutRoots.RemoveIf([&](Ref<GameObject> root) { return !root || root->IsWithin(object); });
    ++layoutRebuilds;
}

void RebuildPending() {
    if (rebuildingRoot) return;
    // Bounded, so that hooks which keep dirtying each other cannot hang the frame.
    for (int left = 2 * dirtyLayoutRoots.count(); left > 0 && !dirtyLayoutRoots.empty(); --left) {
        const Ref<GameObject> root = dirtyLayoutRoots.front();
        dirtyLayoutRoots.RemoveAt(0);
        if (root && root->activeInHierarchy()) RebuildNow(*root);
    }
}

float PreferredSize(const GameObject& object, Axis axis) {
    const LayoutElement* element = FindLayoutPart<LayoutElement>(object);
    float size = element ? element->FixedSize(axis) : LayoutSource::kNoPreference;
    if (size < 0) size = LargestWish(object, axis);
    if (size < 0) size = object.rectTransform().size()[axis];
    return element ? element->Limit(size, axis) : size;
}

int rebuildCount() {
    return layoutRebuilds;
}

}  // namespace Layout
