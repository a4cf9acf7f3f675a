#pragma once

#include <chrono>
#include <string>

#include "engine/base/Math.h"
#include "engine/platform/SleepWatch.h"
#include "engine/render/ShaderWarmUp.h"

struct Bitmap;
struct SDL_Window;
union SDL_Event;

// The game's one window. It keeps Screen at a portrait shape however it is resized, and feeds Input.
class Window {
public:
    // A size of 0 fits the window to the display. Throws when there is no display.
    explicit Window(const std::string& title, int width = 0, int height = 0);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // For the title bar and the task list, where the desktop shows one.
    void SetIcon(const Bitmap& icon);

    // Takes the input, runs and draws one frame of the engine, and waits until the next is due. Minimising pauses the
    // engine and stops its frames; the close button, SIGINT, SIGTERM and a terminal that closes ask it to quit.
    //
    //     while (!Engine::quitRequested()) window.RunFrame();
    void RunFrame();

    // The engine's Draw phase. A frame that equals the one before is not shown.
    static void Present();

private:
    using FrameClock = std::chrono::steady_clock;

    void Handle(const SDL_Event& event);
    void HandleWindowEvent(int kind);
    void FitScreen();
    Vec2 ToScreen(int x, int y) const;
    void WaitForNextFrame();

    SDL_Window* window = nullptr;
    Vec2 pixelSize;
    // The window has lost its picture, and needs it even if nothing has changed.
    bool exposed = true;
    ShaderWarmUp warmUp;
    SleepWatch sleepWatch;
    FrameClock::time_point lastFrame = FrameClock::now();
    FrameClock::time_point nextFrame = lastFrame;
};
