#include "engine/render/renderers/TrailRenderer.h"

#include "engine/render/Camera.h"

REGISTER_COMPONENT(TrailRenderer)

void TrailRenderer::OnDisable() {
    Renderer::OnDisable();
    Clear();
}

void TrailRenderer::OnLateUpdate() {
    for (Point& point : points) point.age += Time::delta();
    points.RemoveIf([&](const Point& point) { return point.age >= time; });
    if (!emitting) return;
    const Vec3 head = transform().position();
    if (points.empty() || glm::distance(points.back().position, head) > minVertexDistance) points.push_back({head});
}

void TrailRenderer::Draw(Batcher& batcher) {
    if (points.count() < 2) return;
    const Vec3 forward = Camera::current()->transform().forward();
    const int last = points.count() - 1;
    const auto edgeAt = [&](int index) {
        const Point& point = points[index];
        const Vec3 along = points[std::min(index + 1, last)].position - points[std::max(index - 1, 0)].position;
        const float worn = Math::InverseLerp(0, time, point.age);
        const Vec3 side = Math::Normalized(glm::cross(forward, along)) * (Math::Lerp(startWidth, endWidth, worn) / 2);
        const Color color = Math::Lerp(startColor, endColor, worn);
        const float u = static_cast<float>(index) / last;
        return std::pair(Vertex{point.position - side, {u, 0}, color}, Vertex{point.position + side, {u, 1}, color});
    };

    batcher.SetTransform(Mat4(1));
    const Paint paint = MakePaint();
    auto tail = edgeAt(0);
    for (int index = 1; index <= last; ++index) {
        const auto head = edgeAt(index);
        batcher.DrawQuad(sprite, {tail.first, head.first, head.second, tail.second}, paint);
        tail = head;
    }
}
