#pragma once

struct SDL_Window;

// The one OpenGL ES 3 context. None exists until there is a window or something is drawn.
namespace GlContext {

// Opens a window and makes its context current. Video must have been started. Throws when it cannot.
SDL_Window* CreateWindow(const char* title, int width, int height, unsigned flags);
// Makes a context that needs no display, unless there is one already.
void Ensure();

}  // namespace GlContext
