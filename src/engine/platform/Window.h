#pragma once

#include <chrono>
#include <functional>
#include <string>

#include "engine/base/Math.h"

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

    // Call it at the start of every frame.
    void PumpEvents();
    // Draws the frame, unless minimised, and waits until the next one is due.
    void Present();

    // After the close button, SIGINT or SIGTERM.
    bool quitRequested() const { return quitRequested_; }
    bool minimized() const { return minimized_; }

    // Called from PumpEvents when the state changes. Minimising is the pause.
    std::function<void(bool paused)> onPause;
    std::function<void(bool focused)> onFocus;

private:
    void Handle(const SDL_Event& event);
    void HandleWindowEvent(int kind);
    void SetMinimized(bool minimized);
    void FitScreen();
    Vec2 ToScreen(int x, int y) const;
    void WaitForNextFrame();

    SDL_Window* window = nullptr;
    Vec2 pixelSize;
    bool quitRequested_ = false;
    bool minimized_ = false;
    std::chrono::steady_clock::time_point nextFrame;
};
