#pragma once

#include "engine/render/RenderTexture.h"

// Paints quads into a render texture, as the map does for its fog. A pass is a beginning, any number of quads and an
// end.
namespace Draw2D {

// Clears to opaque black. Render textures have no depth to clear.
void BeginDrawToTexture(RenderTexture& target, bool clear);
// The shape is in fractions of the texture, with y running down from the top; so does the picture's own y.
void DrawQuad(const Rect& shape, const Sprite* picture, const Paint& paint = {}, const Material& mat = {});
void EndDrawToTexture();

}  // namespace Draw2D
