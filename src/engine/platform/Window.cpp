#include "engine/platform/Window.h"

#include <csignal>
#include <thread>

#include <SDL.h>

#include "engine/base/Errors.h"
#include "engine/input/Input.h"
#include "engine/platform/Platform.h"
#include "engine/render/Bitmap.h"
#include "engine/render/Screen.h"
#include "engine/render/gl/Context.h"
#include "engine/scene/Engine.h"

namespace {

// Width over height.
constexpr float kUsualAspect = 9.f / 16;
constexpr float kShareOfDisplayHeight = 0.9f;
constexpr int kTallestWindow = 1920;
constexpr int kSmallestWindowWidth = 180;
constexpr int kSmallestWindowHeight = 320;
constexpr int kFrameRateWhileMinimized = 10;

Window* openWindow = nullptr;

void StartVideo() {
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    const bool driverChosen = SDL_getenv("SDL_VIDEODRIVER");
    const bool mayHaveDisplay = driverChosen || SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY");
    const bool started = mayHaveDisplay && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // With no display SDL falls back on a driver that shows nothing, which is only right when it was asked for.
    const std::string_view driver = started ? SDL_GetCurrentVideoDriver() : "";
    const bool showsNothing = (driver == "offscreen" || driver == "dummy") && !driverChosen;
    if (!started || showsNothing) throw GameError("there is no display to open the window on");
}

// The game quits as at SIGTERM, which SDL handles. Output that nobody reads any more must not end it at once.
void QuitWhenTerminalCloses() {
    std::signal(SIGPIPE, SIG_IGN);
    if (!Platform::OutlivesTerminal()) std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
}

int HeightFittingDisplay() {
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return Screen::height();
    return std::min(Math::RoundToInt(usable.h * kShareOfDisplayHeight), kTallestWindow);
}

EditKey EditKeyOf(SDL_Keycode key) {
    switch (key) {
        case SDLK_BACKSPACE: return EditKey::Backspace;
        case SDLK_DELETE: return EditKey::Delete;
        case SDLK_LEFT: return EditKey::Left;
        case SDLK_RIGHT: return EditKey::Right;
        case SDLK_HOME: return EditKey::Home;
        case SDLK_END: return EditKey::End;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return EditKey::Enter;
        default: return EditKey::None;
    }
}

void FeedKey(const SDL_KeyboardEvent& event) {
    if (event.keysym.sym == SDLK_ESCAPE && !event.repeat) InputFeed::PressBack();
    if (const EditKey key = EditKeyOf(event.keysym.sym); key != EditKey::None) InputFeed::PressKey(key);
}

}  // namespace

Window::Window(const std::string& title, int width, int height) {
    StartVideo();
    QuitWhenTerminalCloses();
    if (width <= 0 || height <= 0) {
        height = HeightFittingDisplay();
        width = Math::RoundToInt(height * kUsualAspect);
    }
    window = GlContext::CreateWindow(title.c_str(), width, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    SDL_SetWindowMinimumSize(window, kSmallestWindowWidth, kSmallestWindowHeight);
    SDL_GL_SetSwapInterval(1);
    FitScreen();
    openWindow = this;
}

// The context stays, since textures may outlive the window.
Window::~Window() {
    openWindow = nullptr;
    SDL_HideWindow(window);
}

void Window::SetIcon(const Bitmap& icon) {
    // SDL copies the pixels, though it asks for them as if it would write there.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(icon.rgba.data()), icon.width,
                                                              icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

void Window::RunFrame() {
    for (SDL_Event event; SDL_PollEvent(&event);) Handle(event);
    sleepWatch.Check();
    const FrameClock::time_point now = FrameClock::now();
    const std::chrono::duration<float> passed = now - std::exchange(lastFrame, now);
    if (Engine::paused()) {
        Engine::StepPaused();
    } else if (!Engine::quitRequested()) {
        Engine::Step(passed.count(), true);
    }
    warmUp.Step();
    WaitForNextFrame();
}

void Window::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: Engine::RequestQuit(); break;
        case SDL_WINDOWEVENT: HandleWindowEvent(event.window.event); break;
        case SDL_MOUSEMOTION: InputFeed::MovePointer(ToScreen(event.motion.x, event.motion.y)); break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            InputFeed::PressPointer(ToScreen(event.button.x, event.button.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            InputFeed::ReleasePointer(ToScreen(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL: InputFeed::TurnWheel(event.wheel.preciseY); break;
        case SDL_TEXTINPUT: InputFeed::Type(event.text.text); break;
        case SDL_KEYDOWN: FeedKey(event.key); break;
    }
}

void Window::HandleWindowEvent(int kind) {
    switch (kind) {
        case SDL_WINDOWEVENT_EXPOSED: exposed = true; break;
        case SDL_WINDOWEVENT_SIZE_CHANGED:
        case SDL_WINDOWEVENT_DISPLAY_CHANGED: FitScreen(); break;
        case SDL_WINDOWEVENT_MINIMIZED: Engine::SetPaused(true); break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED: Engine::SetPaused(false); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            Engine::SetPaused(false);
            Engine::SetFocused(true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            InputFeed::CancelPointer();
            Engine::SetFocused(false);
            break;
    }
}

void Window::FitScreen() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    if (width < 1 || height < 1) return;
    pixelSize = {width, height};
    exposed = true;
    Screen::FitInto(width, height);
    SDL_DisplayMode mode;
    if (SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0) {
        Screen::SetRefreshRate(mode.refresh_rate);
    }
}

Vec2 Window::ToScreen(int x, int y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Rect place = Screen::PlaceIn(pixelSize);
    return (Vec2(x, height - 1 - y) * pixelSize / Vec2(width, height) - place.min()) * (Screen::size() / place.size());
}

void Window::Present() {
    if (!openWindow) return;
    const bool changed = Screen::Refresh();
    if (!std::exchange(openWindow->exposed, false) && !changed) return;
    Screen::Show(openWindow->pixelSize);
    SDL_GL_SwapWindow(openWindow->window);
}

FRAME_SYSTEM(Draw, 0, Window::Present)

// Where swapping waits for the display, the next frame is already due. Where it does not, this sets the pace.
void Window::WaitForNextFrame() {
    const int cap =
        Screen::frameCap() > 0 ? std::min(Screen::frameCap(), Screen::refreshRate()) : Screen::refreshRate();
    const int rate = Engine::paused() ? kFrameRateWhileMinimized : Screen::resting() ? (cap + 1) / 2 : cap;
    const auto period = std::chrono::nanoseconds(std::chrono::seconds(1)) / rate;
    nextFrame = std::max(nextFrame + period, FrameClock::now() - period);
    std::this_thread::sleep_until(nextFrame);
}
