#include "engine/render/Screen.h"

#include <GLES3/gl3.h>

#include "engine/render/Camera.h"
#include "engine/render/gl/Context.h"

namespace {

struct Overlay {
    int order;
    std::function<void(Batcher&)> draw;
};

struct ScreenState {
    int width = 540;
    int height = 960;
    // The size that was asked for, which the height limit may have reduced.
    Vec2 shownSize{540, 960};
    int heightLimit = 0;
    int frameCap = 0;
    int refreshRate = 60;
    Event<> resized;
    List<Overlay> overlays;
    Batcher batcher;
    std::unique_ptr<RenderTexture> image;
};

ScreenState& TheScreen() {
    static auto* state = new ScreenState;
    return *state;
}

void MakeWindowTarget() {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

// A null target is the window.
void DrawFrameInto(RenderTexture* target) {
    GlContext::Ensure();
    Batcher& batcher = TheScreen().batcher;
    RenderTexture::CatchUpAll(batcher);
    Camera::RenderTextures(batcher);

    target ? target->MakeTarget() : MakeWindowTarget();
    RenderTexture::ClearTarget(Colors::kBlack);
    Camera::RenderScreen(batcher);
    for (const Overlay& overlay : TheScreen().overlays) {
        batcher.BeginPixels(Screen::size());
        Errors::Guard("overlay", [&] { overlay.draw(batcher); });
    }
    batcher.Flush();
}

RenderTexture& DrawFrameIntoImage() {
    std::unique_ptr<RenderTexture>& image = TheScreen().image;
    if (!image || image->size() != Screen::size()) {
        image = std::make_unique<RenderTexture>(Screen::width(), Screen::height());
    }
    DrawFrameInto(image.get());
    return *image;
}

}  // namespace

int Screen::width() {
    return TheScreen().width;
}

int Screen::height() {
    return TheScreen().height;
}

Vec2 Screen::size() {
    return {width(), height()};
}

void Screen::SetSize(int newWidth, int newHeight) {
    if (newWidth < 1 || newHeight < 1) throw GameError("the screen needs a width and a height");
    TheScreen().shownSize = {newWidth, newHeight};
    if (const int limit = TheScreen().heightLimit; limit > 0 && newHeight > limit) {
        const float factor = static_cast<float>(limit) / static_cast<float>(newHeight);
        newWidth = std::max(Math::TruncateToInt(static_cast<float>(newWidth) * factor), 1);
        newHeight = Math::TruncateToInt(static_cast<float>(newHeight) * factor);
    }
    if (newWidth == width() && newHeight == height()) return;
    TheScreen().width = newWidth;
    TheScreen().height = newHeight;
    resized()();
}

void Screen::SetHeightLimit(int pixels) {
    TheScreen().heightLimit = pixels;
    SetSize(static_cast<int>(TheScreen().shownSize.x), static_cast<int>(TheScreen().shownSize.y));
}

Event<>& Screen::resized() {
    return TheScreen().resized;
}

int Screen::frameCap() {
    return TheScreen().frameCap;
}

void Screen::SetFrameCap(int framesPerSecond) {
    TheScreen().frameCap = std::max(framesPerSecond, 0);
}

int Screen::refreshRate() {
    return TheScreen().refreshRate;
}

void Screen::SetRefreshRate(int framesPerSecond) {
    if (framesPerSecond > 0) TheScreen().refreshRate = framesPerSecond;
}

void Screen::AddOverlay(int order, std::function<void(Batcher&)> draw) {
    TheScreen().overlays.push_back({order, std::move(draw)});
    TheScreen().overlays.Sort([](const Overlay& a, const Overlay& b) { return a.order < b.order; });
}

Rect Screen::PlaceIn(Vec2 windowSize) {
    const Vec2 corner = glm::floor((windowSize - TheScreen().shownSize) / 2.f);
    return Rect::FromCorners(corner, corner + TheScreen().shownSize);
}

void Screen::Draw(Vec2 windowSize) {
    if (windowSize == size()) return DrawFrameInto(nullptr);
    const RenderTexture& image = DrawFrameIntoImage();
    MakeWindowTarget();
    RenderTexture::ClearTarget(Colors::kBlack);
    Batcher& batcher = TheScreen().batcher;
    batcher.BeginPixels(windowSize);
    batcher.Draw(image.sprite(), PlaceIn(windowSize));
    batcher.Flush();
}

Bitmap Screen::Capture() {
    Engine::RunPhase(FramePhase::Layout);
    return DrawFrameIntoImage().Read();
}
