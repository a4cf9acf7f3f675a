/*
 * Turns the gathered batches into few draw calls. Draw sorts the visible shapes into groups with
 * equal settings, writes out the indices of each group for each area, uploads everything at once
 * and then issues the calls in order. It relies on the `bounds` and `extent` of each shape being
 * filled in beforehand; a shape with empty bounds is skipped.
 */
#include "engine/render/gl/DrawList.h"

#include <GLES3/gl3.h>

#include "engine/render/Texture.h"

namespace {

struct DrawCall {
    const DrawList::Batch* batch;
    PixelBox scissor;
    size_t firstIndex;
    size_t endIndex;
};

// Shapes that are drawn together, with the settings of `batch`.
struct ShapeGroup {
    const DrawList::Batch* batch;
    std::vector<const DrawList::Shape*> shapes;
};

bool NeedTheSame(const DrawList::Batch& a, const DrawList::Batch& b) {
    return a.texture == b.texture && a.shader == b.shader && a.viewport == b.viewport && a.clip == b.clip &&
           a.fill == b.fill && a.arguments == b.arguments;
}

// Tests the whole extent and not just the visible bounds, because a draw call also paints the
// parts that something in front hides later.
bool WouldPaintOver(const ShapeGroup& group, const PixelBox& box) {
    return std::any_of(group.shapes.rbegin(), group.shapes.rend(),
                       [&](const DrawList::Shape* shape) { return shape->extent.Overlaps(box); });
}

// A shape moves ahead, past those that would not paint over it, to the earliest group that needs the same. So a grid of
// cards changes between its pictures' pages no more often than one card does.
void AddToAGroup(std::vector<ShapeGroup>& groups, const DrawList::Batch& batch, const DrawList::Shape& shape) {
    const auto fits = [&](const ShapeGroup& group) { return NeedTheSame(*group.batch, batch); };
    const auto earliest = std::ranges::find_if(groups, fits);
    auto chosen = groups.end();
    // Walks back from the newest group and stops at one the shape has to stay in front of. With
    // groups A and B and a new shape that fits A, it joins A if it is clear of B's shapes, and
    // otherwise starts a third group. Overlapping a group that fits is no obstacle to joining it,
    // since the shape is added after its members.
    for (auto group = groups.end(); group != earliest;) {
        if (fits(*--group)) chosen = group;
        if (group != earliest && WouldPaintOver(*group, shape.bounds)) break;
    }
    (chosen == groups.end() ? groups.emplace_back(ShapeGroup{&batch}) : *chosen).shapes.push_back(&shape);
}

void Upload(std::span<const DrawList::GpuVertex> vertices, std::span<const uint32_t> indices) {
    // Made on the first call, which therefore needs a current context, and then used again for
    // every list.
    static const std::array<GLuint, 2> buffers = [] {
        std::array<GLuint, 2> made;
        glGenBuffers(made.size(), made.data());
        return made;
    }();
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glBufferData(GL_ARRAY_BUFFER, vertices.size_bytes(), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size_bytes(), indices.data(), GL_STREAM_DRAW);

    using GpuVertex = DrawList::GpuVertex;
    const auto describe = [](GLuint attribute, int floats, size_t offset) {
        glEnableVertexAttribArray(attribute);
        glVertexAttribPointer(attribute, floats, GL_FLOAT, GL_FALSE, sizeof(GpuVertex),
                              reinterpret_cast<void*>(offset));
    };
    describe(0, 4, offsetof(GpuVertex, position));
    describe(1, 2, offsetof(GpuVertex, uv));
    describe(2, 4, offsetof(GpuVertex, multiply));
    describe(3, 4, offsetof(GpuVertex, add));
}

void Prepare(const DrawList::Batch& batch) {
    // A clear is not blended, so the colour is premultiplied here to match what the shaders write:
    // red at half alpha becomes (0.5, 0, 0, 0.5).
    if (const std::optional<Color>& fill = batch.fill) {
        return glClearColor(fill->r * fill->a, fill->g * fill->a, fill->b * fill->a, fill->a);
    }
    glViewport(batch.viewport.left, batch.viewport.bottom, batch.viewport.width(), batch.viewport.height());
    batch.shader->Use(batch.arguments);
    // Has to follow Use, which leaves texture unit 0 active for the picture.
    batch.texture->Bind();
}

void Issue(const DrawCall& call) {
    const PixelBox& scissor = call.scissor;
    // The scissor limits glClear too, which keeps a fill within its area.
    glScissor(scissor.left, scissor.bottom, scissor.width(), scissor.height());
    if (call.batch->fill) return glClear(GL_COLOR_BUFFER_BIT);
    // With an index buffer bound, the last argument is an offset in bytes: index 6 starts at byte
    // 24.
    glDrawElements(GL_TRIANGLES, call.endIndex - call.firstIndex, GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(call.firstIndex * sizeof(uint32_t)));
    ++DrawList::drawCalls;
}

}  // namespace

void DrawList::Draw(std::span<const PixelBox> areas) {
    std::vector<ShapeGroup> groups;
    for (const Batch& batch : batches) {
        for (const Shape& shape : ShapesOf(batch)) {
            const auto shows = [&](const PixelBox& area) { return shape.bounds.Overlaps(area); };
            if (!shape.bounds.empty() && std::ranges::any_of(areas, shows)) AddToAGroup(groups, batch, shape);
        }
    }

    std::vector<DrawCall> calls;
    // Static, so that its memory is kept from one call to the next.
    static std::vector<uint32_t> chosen;
    chosen.clear();
    for (const auto& [batch, members] : groups) {
        for (const PixelBox& area : areas) {
            const size_t first = chosen.size();
            bool anyShown = false;
            for (const Shape* shape : members) {
                // A shape that reaches into two areas is listed for both, and each call's scissor
                // cuts it to its own. If areas overlapped, translucent shapes would be blended
                // twice there.
                if (!shape->bounds.Overlaps(area)) continue;
                chosen.insert(chosen.end(), indices.begin() + shape->firstIndex, indices.begin() + shape->endIndex);
                anyShown = true;
            }
            if (anyShown) calls.push_back({batch, batch->clip.Intersection(area), first, chosen.size()});
        }
    }
    if (calls.empty()) return;

    Upload(vertices, chosen);
    glEnable(GL_BLEND);
    // Colours arrive premultiplied, so the source is not multiplied by its alpha again.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    const Batch* prepared = nullptr;
    for (const DrawCall& call : calls) {
        // The calls of a group follow one another, so a group seen in three areas is prepared once
        // and issued three times.
        if (std::exchange(prepared, call.batch) != call.batch) Prepare(*call.batch);
        Issue(call);
    }
}

void DrawList::Clear() {
    vertices.clear();
    indices.clear();
    shapes.clear();
    batches.clear();
}
