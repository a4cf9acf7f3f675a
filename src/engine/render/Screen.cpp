/*
 * Keeps the screen's picture in a render texture and redraws only what has changed. Refresh
 * updates the textures, gathers overlays and world into draw lists, has a ChangeGrid find the
 * changed areas and draws those; Show then copies the picture to the window. The picture may be
 * smaller than its place in the window when a height limit applies. After a change of size,
 * Refresh must run before Show or Read, since FittingImage then starts a new, clear image.
 */
#include "engine/render/Screen.h"

#include <GLES3/gl3.h>

#include "engine/render/Camera.h"
#include "engine/render/gl/Atlas.h"
#include "engine/render/gl/ChangeGrid.h"
#include "engine/render/gl/Context.h"

namespace {

// Width over height.
constexpr float kNarrowestAspect = 3.f / 7;
constexpr float kWidestAspect = 3.f / 4;

struct Overlay {
    int order;
    std::function<void(Batcher&)> draw;
};

// Width and height are those of the image that is drawn, shownSize that of its place in the
// window. They differ only through heightLimit.
struct ScreenState {
    int width = 540;
    int height = 960;
    // The size that was asked for, which the height limit may have reduced.
    Vec2 shownSize{540, 960};
    int heightLimit = 0;
    int frameCap = 0;
    int refreshRate = 60;
    bool resting = false;
    Event<> resized;
    List<Overlay> overlays;
    Batcher batcher;
    DrawList world;
    DrawList overlaid;
    std::unique_ptr<RenderTexture> image;
    // Empty when nothing of the image can be kept.
    std::optional<ChangeGrid> changes;
};

ScreenState& TheScreen() {
    static auto* state = new ScreenState;
    return *state;
}

void GatherOverlays(DrawList& list) {
    Batcher batcher(list);
    for (const Overlay& overlay : TheScreen().overlays) {
        // Set anew for each overlay, since the one before may have left the batcher set up
        // otherwise.
        batcher.BeginPixels(Screen::size());
        Errors::Guard("overlay", [&] { overlay.draw(batcher); });
    }
    batcher.Flush();
}

void GatherWorld(DrawList& list) {
    Batcher batcher(list);
    batcher.BeginPixels(Screen::size());
    // Gives the world an opaque ground even when no camera clears the screen.
    batcher.Fill(Colors::kBlack);
    Camera::RenderScreen(batcher);
}

RenderTexture& FittingImage() {
    ScreenState& screen = TheScreen();
    if (!screen.image || screen.image->size() != Screen::size()) {
        screen.image = std::make_unique<RenderTexture>(screen.width, screen.height);
        // The new image holds nothing of the old picture, so nothing may count as unchanged.
        screen.changes.reset();
    }
    return *screen.image;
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
        // With a limit of 1200, a size of 1080 by 2400 gives a factor of 0.5 and is drawn at 540
        // by 1200, while shownSize stays at 1080 by 2400.
        const float factor = static_cast<float>(limit) / static_cast<float>(newHeight);
        newWidth = std::max(Math::TruncateToInt(static_cast<float>(newWidth) * factor), 1);
        newHeight = Math::TruncateToInt(static_cast<float>(newHeight) * factor);
    }
    // Listeners hear only of changes to the drawn size, not of a new shownSize alone.
    if (newWidth == width() && newHeight == height()) return;
    TheScreen().width = newWidth;
    TheScreen().height = newHeight;
    resized()();
}

void Screen::FitInto(int windowWidth, int windowHeight) {
    // A window of 1920 by 1080 is too wide: 1080 * 3/4 leaves a width of 810, and the height stays
    // 1080. A window that is too tall loses height in the same way.
    SetSize(std::min(windowWidth, Math::CeilToInt(windowHeight * kWidestAspect)),
            std::min(windowHeight, Math::CeilToInt(windowWidth / kNarrowestAspect)));
}

void Screen::SetHeightLimit(int pixels) {
    TheScreen().heightLimit = pixels;
    // Starts from the size once asked for, not the reduced one, so that raising or lifting the
    // limit brings the detail back.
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

bool Screen::resting() {
    return TheScreen().resting;
}

void Screen::SetResting(bool value) {
    TheScreen().resting = value;
}

void Screen::AddOverlay(int order, std::function<void(Batcher&)> draw) {
    TheScreen().overlays.push_back({order, std::move(draw)});
    TheScreen().overlays.Sort([](const Overlay& a, const Overlay& b) { return a.order < b.order; });
}

Rect Screen::PlaceIn(Vec2 windowSize) {
    // Rounded down so that the picture starts on a whole pixel: a width of 810 in a window of 1921
    // starts at 555, not 555.5.
    const Vec2 corner = glm::floor((windowSize - TheScreen().shownSize) / 2.f);
    return Rect::FromCorners(corner, corner + TheScreen().shownSize);
}

bool Screen::Refresh() {
    GlContext::Ensure();
    Atlas::BeginFrame();
    ScreenState& screen = TheScreen();
    RenderTexture& image = FittingImage();
    // Textures come before the screen, since cameras and overlays may show them.
    RenderTexture::CatchUpAll(screen.batcher);
    Camera::RenderTextures(screen.batcher);

    // From front to back, so that a world that is wholly covered is never even looked at.
    ChangeGrid& changes = screen.changes ? *screen.changes : screen.changes.emplace(width(), height());
    changes.BeginFrame();
    screen.overlaid.Clear();
    screen.world.Clear();
    GatherOverlays(screen.overlaid);
    changes.AddBehind(screen.overlaid);
    if (!changes.IsCovered()) GatherWorld(screen.world);
    changes.AddBehind(screen.world);

    // No changed area means that the image already holds this frame, and it is left alone.
    const std::vector<PixelBox> areas = changes.ChangedAreas();
    if (areas.empty()) return false;
    // Only bound now, because the work on the textures above may have made others the target.
    image.MakeTarget();
    // Drawn from back to front, the reverse of the gathering order, so that overlays end up on
    // top.
    screen.world.Draw(areas);
    screen.overlaid.Draw(areas);
    return true;
}

void Screen::Show(Vec2 windowSize) {
    FittingImage().MakeTarget();
    // MakeTarget bound the image for reading and drawing; this turns only the drawing to the
    // window, so the blit copies from one to the other.
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    const PixelBox place = PixelBox::Of(PlaceIn(windowSize));
    if (windowSize != TheScreen().shownSize) RenderTexture::ClearTarget(Colors::kBlack);
    // The scissor test would clip the blit as well, and ClearTarget, which also turns it off, is
    // not always called.
    glDisable(GL_SCISSOR_TEST);
    // At equal heights the pixels are copied one to one; a picture reduced by the height limit is
    // smoothed as it is stretched.
    glBlitFramebuffer(0, 0, width(), height(), place.left, place.bottom, place.right, place.top, GL_COLOR_BUFFER_BIT,
                      place.height() == height() ? GL_NEAREST : GL_LINEAR);
}

Bitmap Screen::Read() {
    return FittingImage().Read();
}

Bitmap Screen::Capture() {
    Engine::RunPhase(FramePhase::Layout);
    // Without the old grid Refresh starts a new one and has no earlier frame to compare with.
    TheScreen().changes.reset();
    Refresh();
    return Read();
}
