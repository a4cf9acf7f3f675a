#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/render/Batcher.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

// A texture that is drawn into, by a camera or quad by quad. It starts clear. Clearing and quads are only noted until
// the next frame that is really drawn, so they need no graphics card.
class RenderTexture : public Texture {
public:
    RenderTexture(int width, int height);
    ~RenderTexture() override;

    void Clear(Color color);
    // `rect` is in fractions of the texture, from its lower left corner.
    void DrawQuad(const Sprite* sprite, const Rect& rect, const Paint& paint = {}, const Material& material = {});
    // Has `draw` called after the quads, with a batcher that counts in the texture's pixels.
    void DrawWith(std::function<void(Batcher&)> draw) { pendingDraw = std::move(draw); }

    // Makes it the current target, for the batcher and for ClearTarget.
    void MakeTarget();
    static void ClearTarget(Color color);
    // Carries out what every render texture has noted.
    static void CatchUpAll(Batcher& batcher);
    Bitmap Read();

    void Bind() const override { BindStorage(); }

private:
    struct Quad {
        const Sprite* sprite;
        Rect rect;
        Paint paint;
        Material material;
    };

    void CatchUp(Batcher& batcher);

    unsigned framebuffer = 0;
    std::optional<Color> pendingClear = Colors::kClear;
    std::vector<Quad> pendingQuads;
    std::function<void(Batcher&)> pendingDraw;
};
