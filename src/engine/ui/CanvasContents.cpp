/*
 * Walks the trees below the enabled root canvases into one list, from back to front, and answers
 * from it what to draw, what shows and what a tap hits. On the way down, the enabled elements of
 * an object change a copy of the CanvasState, which its children inherit. The finished list is
 * sorted by sort order and then by place in the tree. It is shared and rebuilt for each question
 * unless a Snapshot is alive, so a reference to it must not be kept from one question to the next.
 */
#include "engine/ui/CanvasContents.h"

#include <optional>

#include "engine/base/Errors.h"
#include "engine/render/Batcher.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectGeometry.h"

namespace {

// An element that draws or blocks taps.
struct PlacedElement {
    CanvasElement* element;
    CanvasState state;
    size_t treeOrder;
};

// The state is taken by value, so what one child changes does not reach its siblings. Only
// children are tested for being active, which is why DrawAlone can start at an inactive root.
void PlaceTree(const GameObject& object, CanvasState state, std::vector<PlacedElement>& placed) {
    const size_t first = placed.size();
    for (Component* component : object.components()) {
        auto* element = component->enabled() ? dynamic_cast<CanvasElement*>(component) : nullptr;
        if (!element) continue;
        element->Affect(state);
        if (element->AsGraphic() || element->blocksTaps()) placed.push_back({element, {}, placed.size()});
    }
    // Filled in only after all components have had their say, so that a CanvasGroup listed after a
    // graphic on the same object still fades it.
    for (size_t i = first; i < placed.size(); ++i) placed[i].state = state;
    for (const GameObject* child : object.children()) {
        if (child->activeSelf()) PlaceTree(*child, state, placed);
    }
}

// The number of snapshots alive. Above 0, the list is handed out as it is.
int snapshots = 0;

// Valid until the next call.
const std::vector<PlacedElement>& PlaceAllElements() {
    static std::vector<PlacedElement> placed;
    if (snapshots > 0) return placed;
    placed.clear();
    for (const Canvas* canvas : Canvas::all()) {
        // Nested canvases are reached through their root; starting at them too would list their
        // elements twice.
        if (canvas->IsRoot()) PlaceTree(canvas->gameObject(), {}, placed);
    }
    // The tree order settles ties, since the sort does not keep equal elements in place: (0, 7)
    // comes before (1, 2), and (1, 2) before (1, 5).
    const auto order = [](const PlacedElement& each) { return std::pair(each.state.sortOrder, each.treeOrder); };
    if (!std::ranges::is_sorted(placed, {}, order)) std::ranges::sort(placed, {}, order);
    return placed;
}

Color DrawnColor(const Graphic& graphic, const CanvasState& state) {
    const Color color = graphic.color() * state.tint;
    return color.WithAlpha(color.a * graphic.crossFadedAlpha());
}

// Empty for an element that draws nothing on the screen.
std::optional<Rect> ShownPart(const PlacedElement& placed) {
    const Graphic* graphic = placed.element->AsGraphic();
    if (!graphic || DrawnColor(*graphic, placed.state).a <= 0) return std::nullopt;
    const Rect bounds = RectGeometry::Bounds(graphic->DrawnBounds(), graphic->transform().localToWorld());
    // The clip is in pixels, as are the world units of a canvas, so the two can be intersected
    // directly.
    const Rect shown = bounds.Intersection(placed.state.clip);
    return shown.width > 0 && shown.height > 0 ? std::optional(shown) : std::nullopt;
}

// `matrix` leads from the graphic's own units to pixels.
void DrawPlaced(const PlacedElement& placed, Batcher& batcher, const Mat4& matrix) {
    Graphic& graphic = *placed.element->AsGraphic();
    batcher.SetTransform(matrix);
    graphic.Draw({batcher, matrix, graphic.rectTransform().rect(), DrawnColor(graphic, placed.state),
                  graphic.greyscale() || placed.state.greyscale});
}

bool PlacedBlocksTaps(const PlacedElement& placed) {
    return placed.state.blocksTaps && placed.element->blocksTaps();
}

// Empty for an element that takes no taps anywhere on the screen.
std::optional<Rect> BlockingPart(const PlacedElement& placed) {
    // Colour plays no part here, so a fully transparent element can still block taps.
    if (!PlacedBlocksTaps(placed)) return std::nullopt;
    const Rect shown = placed.element->rectTransform().WorldBounds().Intersection(placed.state.clip);
    return shown.width > 0 && shown.height > 0 ? std::optional(shown) : std::nullopt;
}

}  // namespace

namespace CanvasContents {

Snapshot::Snapshot() {
    Canvas::UpdateAll();
    // The walk must come before the count goes up, or the list of an earlier question would be
    // kept. Inside another snapshot, it leaves the outer one's list untouched.
    PlaceAllElements();
    ++snapshots;
}

Snapshot::~Snapshot() {
    --snapshots;
}

void Draw(Batcher& batcher) {
    Canvas::UpdateAll();
    std::optional<Rect> clip;
    for (const PlacedElement& placed : PlaceAllElements()) {
        placed.element->Guard([&] {
            if (!ShownPart(placed)) return;
            // Neighbours in the list often share a clip, so it is changed only where it differs.
            // At most one is pushed at a time, and the one left over is popped after the loop.
            if (clip != placed.state.clip) {
                if (clip) batcher.PopClip();
                clip = placed.state.clip;
                batcher.PushClip(*clip);
            }
            DrawPlaced(placed, batcher, placed.element->transform().localToWorld());
        });
    }
    if (clip) batcher.PopClip();
}

void DrawAlone(const GameObject& root, Batcher& batcher, Vec2 pixels) {
    const Rect area = root.rectTransform().rect();
    const Vec2 scale = pixels / area.size();
    Mat4 areaToPixels;
    areaToPixels[0].x = scale.x;
    areaToPixels[1].y = scale.y;
    // Moves the area's lower corner to pixel 0. An area of 100 x 50 from (-50, -25), drawn on 200
    // x 100 pixels, has scale 2 and offset (100, 50), so its corner (50, 25) lands on (200, 100).
    areaToPixels[3] = Vec4(-area.min() * scale, 0, 1);
    const Mat4 worldToPixels = areaToPixels * glm::inverse(root.transform().localToWorld());

    std::vector<PlacedElement> tree;
    // Starts from a fresh state, so groups above the root do not fade it. The list is a local one,
    // which leaves the shared list alone, and stays in tree order whatever the sort orders.
    PlaceTree(root, {}, tree);
    for (const PlacedElement& placed : tree) {
        if (!placed.element->AsGraphic()) continue;
        placed.element->Guard(
            [&] { DrawPlaced(placed, batcher, worldToPixels * placed.element->transform().localToWorld()); });
    }
}

std::vector<VisibleGraphic> VisibleGraphics() {
    Canvas::UpdateAll();
    std::vector<VisibleGraphic> visible;
    for (const PlacedElement& placed : PlaceAllElements()) {
        if (const auto shown = ShownPart(placed)) visible.push_back({placed.element->AsGraphic(), *shown});
    }
    return visible;
}

std::vector<const GameObject*> ObjectsOnScreen() {
    Canvas::UpdateAll();
    std::vector<const GameObject*> objects;
    for (const PlacedElement& placed : PlaceAllElements()) {
        if (ShownPart(placed) || BlockingPart(placed)) objects.push_back(&placed.element->gameObject());
    }
    return objects;
}

GameObject* ObjectAt(Vec2 screenPoint, const GameObject* ignored) {
    const std::vector<PlacedElement>& all = PlaceAllElements();
    // Searches from the back of the list, where the elements drawn last and thus in front are.
    // Clip and shape are both tested, as a part that is clipped away must not catch taps.
    const auto hit = std::find_if(all.rbegin(), all.rend(), [&](const PlacedElement& placed) {
        return PlacedBlocksTaps(placed) && placed.state.clip.Contains(screenPoint) &&
               placed.element->Covers(screenPoint) && !(ignored && placed.element->gameObject().IsWithin(*ignored));
    });
    return hit == all.rend() ? nullptr : &hit->element->gameObject();
}

std::vector<Blocker> Blockers() {
    Canvas::UpdateAll();
    std::vector<Blocker> blockers;
    for (const PlacedElement& placed : PlaceAllElements()) {
        if (const auto shown = BlockingPart(placed)) blockers.push_back({&placed.element->gameObject(), *shown});
    }
    return blockers;
}

}  // namespace CanvasContents
