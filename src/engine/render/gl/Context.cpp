/*
 * Sets up the single OpenGL context, either with a real window or, through Ensure, with a hidden
 * one of a single pixel on SDL's offscreen driver. Both ways end in CreateWindow, which sets the
 * flag they share, so whichever comes first decides.
 */
#include "engine/render/gl/Context.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include "engine/base/Errors.h"
#include "engine/platform/Device.h"

namespace {

bool hasContext = false;

[[noreturn]] void ThrowNoGraphics() {
    throw GameError(fmt::format("OpenGL ES 3 is not available: {}", SDL_GetError()));
}

}  // namespace

SDL_Window* GlContext::CreateWindow(const char* title, int width, int height, unsigned flags) {
    // Also throws after Ensure has made its hidden window, as a second context would not have the
    // first one's textures and programs.
    if (hasContext) throw GameError("the window has to be opened before anything is drawn");
    // SDL reads these attributes while it creates the window and context, so they have to be set
    // before.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    for (const auto channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE}) SDL_GL_SetAttribute(channel, 8);

    SDL_Window* window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                          flags | SDL_WINDOW_OPENGL);
    if (!window || !SDL_GL_CreateContext(window)) ThrowNoGraphics();
    hasContext = true;
    if (const GLubyte* name = glGetString(GL_RENDERER))
        Device::current().graphicsName = reinterpret_cast<const char*>(name);
    return window;
}

void GlContext::Ensure() {
    if (hasContext) return;
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) ThrowNoGraphics();
    CreateWindow("", 1, 1, SDL_WINDOW_HIDDEN);
}
