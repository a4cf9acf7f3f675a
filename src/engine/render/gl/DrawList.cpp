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

struct SeenBatch {
    const DrawList::Batch* batch;
    PixelBox bounds;
};

bool NeedTheSame(const DrawList::Batch& a, const DrawList::Batch& b) {
    return a.texture == b.texture && a.shader == b.shader && a.viewport == b.viewport && a.fill == b.fill &&
           a.arguments == b.arguments;
}

// Moves it ahead, past batches that it does not touch, to join one with the same texture and shader. Pictures and their
// captions lie on different pages, and every change between them is dear.
void AddInOrder(std::vector<SeenBatch>& order, const SeenBatch& added) {
    for (auto earlier = order.rbegin(); earlier != order.rend(); ++earlier) {
        if (NeedTheSame(*earlier->batch, *added.batch)) {
            order.insert(earlier.base(), added);
            return;
        }
        if (!earlier->bounds.Intersection(added.bounds).empty()) break;
    }
    order.push_back(added);
}

void AddCall(std::vector<DrawCall>& calls, const DrawCall& call) {
    if (calls.empty() || calls.back().scissor != call.scissor || !NeedTheSame(*calls.back().batch, *call.batch))
        return calls.push_back(call);
    calls.back().endIndex = call.endIndex;
}

void Upload(std::span<const DrawList::GpuVertex> vertices, std::span<const uint32_t> indices) {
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
    if (const std::optional<Color>& fill = batch.fill) {
        return glClearColor(fill->r * fill->a, fill->g * fill->a, fill->b * fill->a, fill->a);
    }
    glViewport(batch.viewport.left, batch.viewport.bottom, batch.viewport.width(), batch.viewport.height());
    batch.shader->Use(batch.arguments);
    batch.texture->Bind();
}

void Issue(const DrawCall& call) {
    const PixelBox& scissor = call.scissor;
    glScissor(scissor.left, scissor.bottom, scissor.width(), scissor.height());
    if (call.batch->fill) return glClear(GL_COLOR_BUFFER_BIT);
    glDrawElements(GL_TRIANGLES, call.endIndex - call.firstIndex, GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(call.firstIndex * sizeof(uint32_t)));
    ++DrawList::drawCalls;
}

}  // namespace

void DrawList::Draw(std::span<const PixelBox> areas) {
    static std::vector<DrawCall> calls;
    static std::vector<uint32_t> chosen;
    static std::vector<SeenBatch> order;
    calls.clear();
    chosen.clear();
    order.clear();
    for (const Batch& batch : batches) {
        PixelBox bounds;
        for (const Shape& shape : ShapesOf(batch)) {
            if (!shape.bounds.empty()) bounds = bounds.Union(shape.bounds);
        }
        const auto touches = [&](const PixelBox& area) { return !area.Intersection(bounds).empty(); };
        if (std::ranges::any_of(areas, touches)) AddInOrder(order, {&batch, bounds});
    }
    for (const auto& [batch, bounds] : order) {
        for (const PixelBox& area : areas) {
            if (area.Intersection(bounds).empty()) continue;
            DrawCall call{batch, batch->clip.Intersection(area), chosen.size()};
            for (const Shape& shape : ShapesOf(*batch)) {
                if (shape.bounds.Intersection(area).empty()) continue;
                chosen.insert(chosen.end(), indices.begin() + shape.firstIndex, indices.begin() + shape.endIndex);
            }
            call.endIndex = chosen.size();
            if (batch->fill || call.endIndex > call.firstIndex) AddCall(calls, call);
        }
    }
    if (calls.empty()) return;

    Upload(vertices, chosen);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    const Batch* prepared = nullptr;
    for (const DrawCall& call : calls) {
        if (!prepared || !NeedTheSame(*prepared, *call.batch)) Prepare(*(prepared = call.batch));
        Issue(call);
    }
}

void DrawList::Clear() {
    vertices.clear();
    indices.clear();
    shapes.clear();
    batches.clear();
}
