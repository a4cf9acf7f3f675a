/*
 * Compares each frame with the one before, cell by cell, to find the areas that need drawing.
 * BeginFrame sets the old fingerprints aside and opens every cell. AddBehind then works from the
 * front backwards and mixes each shape into the cells where some of it still shows, while solid
 * shapes close those cells to what lies behind. ChangedAreas joins the cells whose fingerprints
 * differ into boxes. Lists have to be added front first, since what one leaves open decides what
 * counts in the next.
 */
#include "engine/render/gl/ChangeGrid.h"

#include <bit>
#include <cstring>

#include "engine/render/Texture.h"

namespace {

constexpr int kCellSide = 32;
// Each area costs draw calls of its own, about as dear as drawing this many pixels.
constexpr int kPixelsWorthAnArea = 3 * kCellSide * kCellSide;
// Differs from the 0 in a new cell, so that even a cell with no shapes counts as changed in the
// first frame.
constexpr uint64_t kBlankFingerprint = 1;
// Adding this rounds a position to an eighth of a pixel, so that what creeps is not drawn again in every frame.
constexpr float kToEighths = 1.5f * (1 << 20);

// Multiplying carries differences only to higher bits, so the rotation brings them down again for
// the next round.
uint64_t Mixed(uint64_t fingerprint, uint64_t value) {
    constexpr uint64_t kOddScatter = 0x9e3779b97f4a7c15;
    return std::rotl((fingerprint ^ value) * kOddScatter, 29);
}

template <class Plain>
uint64_t MixedWithBytes(uint64_t fingerprint, const Plain& value) {
    std::array<uint64_t, sizeof(Plain) / sizeof(uint64_t)> words;
    static_assert(sizeof words == sizeof value);
    std::memcpy(words.data(), &value, sizeof words);
    for (const uint64_t word : words) fingerprint = Mixed(fingerprint, word);
    return fingerprint;
}

// The viewport is left out because the shapes' fingerprints hold pixel positions, which already
// depend on it. A fill has to return first, as its texture and shader are null.
uint64_t FingerprintOf(const DrawList::Batch& batch) {
    if (batch.fill) return MixedWithBytes(kBlankFingerprint, *batch.fill);
    uint64_t fingerprint = MixedWithBytes(Mixed(kBlankFingerprint, batch.texture->revision()), batch.clip);
    // Which of the two ordinary shaders a batch gets depends on its other shapes, and makes no difference to the eye.
    if (!batch.shader->isOrdinary()) fingerprint = Mixed(fingerprint, std::bit_cast<uintptr_t>(batch.shader));
    for (const auto& [value, texture] : batch.arguments)
        fingerprint = texture ? Mixed(fingerprint, texture->revision()) : MixedWithBytes(fingerprint, value);
    return fingerprint;
}

Vec2 PixelOf(const Vec4& position, const PixelBox& viewport) {
    const float half = 0.5f / position.w;
    return {viewport.left + (position.x * half + 0.5f) * viewport.width(),
            viewport.bottom + (position.y * half + 0.5f) * viewport.height()};
}

std::span<const uint32_t> IndicesOf(const DrawList& list, const DrawList::Shape& shape) {
    return std::span(list.indices).subspan(shape.firstIndex, shape.endIndex - shape.firstIndex);
}

PixelBox BoundsOf(const DrawList& list, const DrawList::Shape& shape, const DrawList::Batch& batch) {
    if (batch.fill) return batch.clip;
    // Kept within the clip, which also keeps what is no number out of the casts below.
    const Vec2 clipLow(batch.clip.left, batch.clip.bottom), clipHigh(batch.clip.right, batch.clip.top);
    Vec2 low = clipHigh, high = clipLow;
    for (const uint32_t index : IndicesOf(list, shape)) {
        const Vec4& position = list.vertices[index].position;
        // A corner behind the camera can throw the triangle anywhere.
        if (position.w <= 0) return batch.clip;
        const Vec2 pixel = PixelOf(position, batch.viewport);
        // With the old value as first argument, a position that is no number fails the comparison
        // and leaves the box as it was.
        low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
        high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
    }
    // Without this, a shape wholly left of or below the clip would be clamped to its edge and get
    // one row or column of pixels. One beyond the right or top comes out empty in the intersection
    // below.
    if (high.x <= clipLow.x || high.y <= clipLow.y) return {};
    const glm::ivec2 first(glm::max(low, clipLow)), last(glm::min(high, clipHigh));
    return batch.clip.Intersection({first.x, first.y, last.x + 1, last.y + 1});
}

// Corners count by their contents, not their index numbers, so a shape that merely moved within
// the vertex buffer keeps its fingerprint. Starting from `ofBatch` makes a new texture or clip
// change every shape of the batch.
uint64_t FingerprintOf(const DrawList& list, const DrawList::Shape& shape, const PixelBox& viewport, uint64_t ofBatch) {
    uint64_t place = ofBatch, multiply = kBlankFingerprint, add = kBlankFingerprint;
    for (const uint32_t index : IndicesOf(list, shape)) {
        const DrawList::GpuVertex& vertex = list.vertices[index];
        // Floats of this size lie 1/8 apart, so 100.3 counts as 100.25.
        place = MixedWithBytes(MixedWithBytes(place, PixelOf(vertex.position, viewport) + kToEighths), vertex.uv);
        multiply = MixedWithBytes(multiply, vertex.multiply);
        add = MixedWithBytes(add, vertex.add);
    }
    return Mixed(Mixed(Mixed(kBlankFingerprint, place), multiply), add);
}

// Where what is left would be no box, all of it stays open.
PixelBox Uncovered(PixelBox open, const PixelBox& solid) {
    const PixelBox hidden = open.Intersection(solid);
    if (hidden.empty()) return open;
    if (hidden == open) return {};
    // If `open` spans 0 to 32 both ways and the solid part covers its full width from 0 to 10,
    // `open.bottom` becomes 10. A strip from 10 to 20 touches neither edge and changes nothing.
    // Leaving too much open merely costs some drawing, while too little would lose visible shapes.
    if (hidden.width() == open.width()) {
        if (hidden.bottom == open.bottom) open.bottom = hidden.top;
        if (hidden.top == open.top) open.top = hidden.bottom;
    } else if (hidden.height() == open.height()) {
        if (hidden.left == open.left) open.left = hidden.right;
        if (hidden.right == open.right) open.right = hidden.left;
    }
    return open;
}

// A run of changed cells lengthens the area right below it, if that is just as wide.
void AddRun(std::vector<PixelBox>& areas, const PixelBox& run) {
    for (PixelBox& area : areas) {
        if (area.left != run.left || area.right != run.right || area.top != run.bottom) continue;
        area.top = run.top;
        return;
    }
    areas.push_back(run);
}

// Rounds up, so 33 pixels take two cells; BoxOf cuts the last one off at the screen's edge.
int CellsAlong(int pixels) {
    return (pixels + kCellSide - 1) / kCellSide;
}

}  // namespace

ChangeGrid::ChangeGrid(int width, int height)
    : screen{0, 0, width, height}, columns(CellsAlong(width)), rows(CellsAlong(height)), cells(columns * rows) {}

PixelBox ChangeGrid::BoxOf(int column, int row) const {
    return screen.Intersection({column * kCellSide, row * kCellSide, (column + 1) * kCellSide, (row + 1) * kCellSide});
}

void ChangeGrid::BeginFrame() {
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            Cell& cell = cells[row * columns + column];
            // The new value is complete before it is assigned, so `cell.fingerprint` is still that
            // of the last frame here.
            cell = {BoxOf(column, row), kBlankFingerprint, cell.fingerprint};
        }
    }
}

void ChangeGrid::AddBehind(DrawList& list) {
    for (auto batch = list.batches.rbegin(); batch != list.batches.rend(); ++batch) {
        const uint64_t ofBatch = FingerprintOf(*batch);
        const std::span<DrawList::Shape> shapes = list.ShapesOf(*batch);
        for (auto shape = shapes.rbegin(); shape != shapes.rend(); ++shape) AddShape(list, *shape, *batch, ofBatch);
    }
}

void ChangeGrid::AddShape(const DrawList& list, DrawList::Shape& shape, const DrawList::Batch& batch,
                          uint64_t ofBatch) {
    const PixelBox bounds = BoundsOf(list, shape, batch).Intersection(screen);
    shape.extent = bounds;
    shape.bounds = {};
    if (bounds.empty()) return;
    uint64_t fingerprint = 0;
    for (int row = bounds.bottom / kCellSide; row < CellsAlong(bounds.top); ++row) {
        for (int column = bounds.left / kCellSide; column < CellsAlong(bounds.right); ++column) {
            Cell& cell = cells[row * columns + column];
            const PixelBox seen = cell.open.Intersection(bounds);
            if (seen.empty()) continue;
            // The bounds stay empty until the first cell that shows the shape, so this runs once
            // at most, and not at all for a hidden shape.
            if (shape.bounds.empty()) fingerprint = FingerprintOf(list, shape, batch.viewport, ofBatch);
            shape.bounds = shape.bounds.Union(seen);
            cell.fingerprint = Mixed(cell.fingerprint, fingerprint);
            // Comes after the mixing, so that a shape does not hide itself.
            if (!shape.solid.empty()) cell.open = Uncovered(cell.open, shape.solid);
        }
    }
}

bool ChangeGrid::IsCovered() const {
    return std::ranges::all_of(cells, [](const Cell& cell) { return cell.open.empty(); });
}

std::vector<PixelBox> ChangeGrid::ChangedAreas() const {
    std::vector<PixelBox> areas;
    PixelBox aroundAll;
    for (int row = 0; row < rows; ++row) {
        PixelBox run;
        for (int column = 0; column < columns; ++column) {
            const Cell& cell = cells[row * columns + column];
            const bool changed = cell.fingerprint != cell.lastFingerprint;
            if (changed) run = run.Union(BoxOf(column, row));
            // A run stays open while cells change and the row goes on. An unchanged cell or the
            // last column closes it.
            if (run.empty() || (changed && column + 1 < columns)) continue;
            aroundAll = aroundAll.Union(run);
            AddRun(areas, std::exchange(run, {}));
        }
    }
    int cost = 0;
    for (const PixelBox& area : areas) cost += area.width() * area.height() + kPixelsWorthAnArea;
    // Two changed cells that touch at a corner cost 2 * (1024 + 3072) = 8192 apart, but 4096 +
    // 3072 = 7168 as one box, so the box wins. With nothing changed the cost is 0 and the empty
    // list is returned.
    if (cost > aroundAll.width() * aroundAll.height() + kPixelsWorthAnArea) return {aroundAll};
    return areas;
}
