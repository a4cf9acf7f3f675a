/*
 * Keeps the colours in a flat bitmap and hands them to the graphics card as a 3D texture at the
 * first Bind after a change, so SetColors itself makes no graphics calls.
 */
#include "engine/render/ColorTable.h"

#include <GLES3/gl3.h>

#include "engine/base/Errors.h"
#include "engine/render/gl/Context.h"

ColorTable::ColorTable(int side) : Texture(WithoutPixels(), side, side), cells(side, side * side, Colors::kBlack) {}

void ColorTable::SetColors(std::span<const Color> colors) {
    const int count = cells.width * cells.height;
    if (std::ssize(colors) != count) throw GameError(fmt::format("the colour table needs {} colours", count));
    // With a side of 16, index 300 lands at x 12, y 18: red 12, green 2, blue 1. The rows thus lie
    // in memory just as glTexImage3D reads them.
    for (int index = 0; index < count; ++index) cells.Set(index % width(), index / width(), colors[index]);
    uploaded = false;
    NoteChange();
}

void ColorTable::Bind() const {
    GlContext::Ensure();
    if (!handle) glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_3D, handle);
    if (std::exchange(uploaded, true)) return;
    glTexImage3D(GL_TEXTURE_3D, 0, GL_RGBA8, width(), width(), width(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 cells.rgba.data());
    // Only one level is uploaded, and the default filter, which wants mipmaps, would leave the
    // texture incomplete.
    glTexParameteri(GL_TEXTURE_3D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T, GL_TEXTURE_WRAP_R}) {
        glTexParameteri(GL_TEXTURE_3D, axis, GL_CLAMP_TO_EDGE);
    }
}
