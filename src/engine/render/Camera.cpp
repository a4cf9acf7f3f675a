/*
 * Decides what each camera draws, and in which order. Enabled cameras and single requests are kept
 * in two shared lists. In a frame RenderTextures comes first and serves the cameras with a target
 * texture, then RenderScreen serves those without; both end in Render, which clears, then draws
 * backdrop, sorted renderers and foreground. The projection and the conversions between world,
 * viewport and screen all rest on HalfExtentAt, so that a converted point agrees with the picture.
 */
#include "engine/render/Camera.h"

#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"

REGISTER_COMPONENT(Camera)

namespace {

struct CameraLists {
    List<Camera*> enabled;
    List<Camera*> requested;
};

// Never destroyed, since cameras may outlive other statics.
CameraLists& Cameras() {
    static auto* lists = new CameraLists;
    return *lists;
}

// Set only while DrawRenderers runs, so it is null during the backdrop and the foreground.
const Camera* drawingCamera = nullptr;

// Works on a copy, since main() relies on the shared list staying in the order of enabling.
List<Camera*> ByDepth(List<Camera*> cameras) {
    cameras.Sort([](const Camera* a, const Camera* b) { return a->depth < b->depth; });
    return cameras;
}

}  // namespace

// Both lists hold bare pointers, and a disabled camera may still have a request waiting, so
// OnDisable alone would not do.
Camera::~Camera() {
    Cameras().enabled.Remove(this);
    Cameras().requested.Remove(this);
}

void Camera::OnEnable() {
    Cameras().enabled.push_back(this);
}

void Camera::OnDisable() {
    Cameras().enabled.Remove(this);
}

Camera* Camera::main() {
    const List<Camera*>& cameras = Cameras().enabled;
    const auto found = std::find_if(cameras.rbegin(), cameras.rend(), [](const Camera* each) { return each->isMain; });
    return found == cameras.rend() ? nullptr : *found;
}

const Camera* Camera::current() {
    return drawingCamera;
}

Vec2 Camera::pixelSize() const {
    return targetTexture ? targetTexture->size() : Screen::size();
}

// An orthographic camera sees the same extent at every distance. With perspective it grows in
// proportion: 60 degrees at distance 10 give a half height of 10 * tan(30°), about 5.77.
Vec2 Camera::HalfExtentAt(float distance) const {
    const float halfHeight = orthographic ? orthographicSize : distance * std::tan(fieldOfView / 2 * Math::kDegToRad);
    return {halfHeight * aspect(), halfHeight};
}

// The camera looks along +z, so with perspective w becomes z itself, not -z as is usual in OpenGL.
// Depth runs from -1 at nearClip to 1 at farClip in both kinds.
Mat4 Camera::viewProjection() const {
    const Vec2 halfExtent = HalfExtentAt(1);
    const float range = farClip - nearClip;
    Mat4 projection(0);
    projection[0][0] = 1 / halfExtent.x;
    projection[1][1] = 1 / halfExtent.y;
    if (orthographic) {
        projection[2][2] = 2 / range;
        projection[3] = {0, 0, -(farClip + nearClip) / range, 1};
    } else {
        projection[2] = {0, 0, (farClip + nearClip) / range, 1};
        projection[3][2] = -2 * farClip * nearClip / range;
    }
    Mat4 view = glm::mat4_cast(glm::conjugate(transform().rotation()));
    // The conjugate undoes the rotation; the position must be turned by it too, so the last column
    // is computed after the rotation is in place.
    view[3] = view * Vec4(-transform().position(), 1);
    return projection * view;
}

Vec3 Camera::WorldToViewportPoint(Vec3 world) const {
    const Vec3 local = glm::conjugate(transform().rotation()) * (world - transform().position());
    const Vec2 halfExtent = HalfExtentAt(local.z);
    // At distance 0 a perspective camera sees a single point, and the division below would fail.
    if (halfExtent.y == 0) return {0, 0, local.z};
    return {Vec2(local) / halfExtent * 0.5f + 0.5f, local.z};
}

Vec3 Camera::ViewportToWorldPoint(Vec3 viewport) const {
    const Vec3 local((Vec2(viewport) * 2.f - 1.f) * HalfExtentAt(viewport.z), viewport.z);
    return transform().position() + transform().rotation() * local;
}

Vec3 Camera::WorldToScreenPoint(Vec3 world) const {
    return WorldToViewportPoint(world) * Vec3(pixelSize(), 1);
}

Vec3 Camera::ScreenToWorldPoint(Vec3 screen) const {
    return ViewportToWorldPoint(screen / Vec3(pixelSize(), 1));
}

// Joining a point on the near plane to one on the far plane suits both projections. The ray starts
// on the near plane, so distances along it count from there and not from the camera.
Ray Camera::ScreenPointToRay(Vec2 screen) const {
    const Vec3 origin = ScreenToWorldPoint({screen, nearClip});
    return {origin, Math::Normalized(ScreenToWorldPoint({screen, farClip}) - origin)};
}

Mat4 Camera::TurnToFace(const Mat4& localToWorld) const {
    Mat4 turned = glm::mat4_cast(transform().rotation()) * localToWorld;
    // The rotation, multiplied from the left, has also swung the position around the world's
    // origin, so the old one is put back.
    turned[3] = localToWorld[3];
    return turned;
}

void Camera::RequestRender() {
    if (!Cameras().requested.Contains(this)) Cameras().requested.push_back(this);
}

void Camera::RenderTextures(Batcher& batcher) {
    for (Camera* camera : Cameras().enabled) camera->RequestRender();
    // The list is emptied before any drawing, so a request made while drawing waits for the next
    // call. Requests of cameras without a target texture are dropped here.
    for (const Camera* camera : ByDepth(std::exchange(Cameras().requested, {}))) {
        if (!camera->targetTexture) continue;
        camera->targetTexture->MakeTarget();
        camera->Render(batcher);
    }
}

void Camera::RenderScreen(Batcher& batcher) {
    List<Camera*> cameras = ByDepth(Cameras().enabled);
    cameras.RemoveIf([](const Camera* camera) { return camera->targetTexture != nullptr; });
    // Nothing is left of what was drawn before the last camera that clears.
    const auto lastToClear =
        std::find_if(cameras.rbegin(), cameras.rend(), [](const Camera* each) { return each->clears; });
    // base() points one past the camera found, so prev gives that camera, which stays. If the
    // first two of three cameras clear, only the first is erased.
    if (lastToClear != cameras.rend()) cameras.erase(cameras.begin(), std::prev(lastToClear.base()));
    for (const Camera* camera : cameras) camera->Render(batcher);
}

void Camera::Render(Batcher& batcher) const {
    batcher.BeginPixels(pixelSize());
    // On the screen the background is made opaque; a texture may stay see-through.
    if (clears) batcher.Fill(targetTexture ? backgroundColor : backgroundColor.WithAlpha(1));
    DrawOverAll(batcher, backdrop.get());
    drawingCamera = this;
    DrawRenderers(batcher);
    drawingCamera = nullptr;
    DrawOverAll(batcher, foreground.get());
    // Must come before the caller makes another texture the target.
    batcher.Flush();
}

void Camera::DrawRenderers(Batcher& batcher) const {
    struct Entry {
        int order;
        float nearness;
        uint64_t age;
        Renderer* renderer;
    };
    // Kept between calls to reuse its memory. All cameras share it, so a renderer's Draw must not
    // start another camera's rendering.
    static std::vector<Entry> entries;
    entries.clear();
    const Vec3 forward = transform().forward();
    for (Renderer* renderer : Renderer::Active()) {
        if (!cullingMask.Has(renderer->gameObject().layer())) continue;
        // The camera's own position is left out: it would shift every distance by the same amount
        // and not change the order.
        const float distance = glm::dot(renderer->transform().position(), forward) + renderer->depthOffset;
        // A NaN would break the ordering that std::sort depends on.
        if (std::isfinite(distance))
            entries.push_back({renderer->sortingOrder, -distance, renderer->serial(), renderer});
    }
    // Distances 10 and 4 become -10 and -4, so the farther one comes first. The serial settles
    // ties, which keeps equal renderers from swapping places between frames.
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        return a.order != b.order         ? a.order < b.order
               : a.nearness != b.nearness ? a.nearness < b.nearness
                                          : a.age < b.age;
    });

    batcher.Begin(viewProjection(), Rect::FromCorners({0, 0}, pixelSize()));
    for (const Entry& entry : entries) {
        Renderer& renderer = *entry.renderer;
        batcher.SetTransform(renderer.transform().localToWorld());
        batcher.SetMaterial(&renderer.material());
        renderer.Guard([&] { renderer.Draw(batcher); });
    }
}

void Camera::DrawOverAll(Batcher& batcher, const Texture* texture) const {
    if (!texture) return;
    // Needed again for the foreground, since DrawRenderers leaves the batcher in world space.
    batcher.BeginPixels(pixelSize());
    batcher.Draw(texture->sprite(), Rect::FromCorners({0, 0}, pixelSize()));
}
