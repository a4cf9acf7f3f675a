/*
 * Keeps the list of active renderers that cameras walk, and turns a renderer's material values
 * into a Paint. Each renderer remembers its own place in the list, so that joining and leaving
 * take constant time; OnEnable, OnDisable and the destructor keep the two in step.
 */
#include "engine/render/Renderer.h"

REGISTER_COMPONENT(Renderer)

namespace {

constexpr Color kZapColor{0.75f, 0.95f, 1, 0.7f};

uint64_t rendererCount = 0;

// Never destroyed, since renderers may outlive other statics.
List<Renderer*>& ActiveRenderers() {
    static auto* renderers = new List<Renderer*>;
    return *renderers;
}

}  // namespace

Renderer::Renderer() : serial_(++rendererCount) {}

Renderer::~Renderer() {
    Unlist();
}

const List<Renderer*>& Renderer::Active() {
    return ActiveRenderers();
}

Paint Renderer::MakePaint(Color color) const {
    Paint paint{.color = color, .additive = additive ? 1.f : 0.f};
    // Without values the defaults below would change nothing, so the lookups are spared.
    if (!material_.hasValues()) return paint;
    paint.color = color * material_.GetColor("_Color");
    const float strength = material_.GetFloat("_FlashStrength", 1);
    // Alpha stays 1, so the strength scales only the colours.
    const Color dimming{strength, strength, strength, 1};
    paint.dark = material_.GetColor("_Black", Colors::kBlack) * dimming;
    paint.glow = material_.GetColor("_ColorOverride", Colors::kBlack) * dimming;
    paint.flash = kZapColor.WithAlpha(kZapColor.a * Math::Clamp01(material_.GetFloat("_zapFactor")));
    return paint;
}

void Renderer::OnEnable() {
    // A second call must not list the renderer twice.
    if (activeIndex >= 0) return;
    activeIndex = ActiveRenderers().count();
    ActiveRenderers().push_back(this);
}

void Renderer::OnDisable() {
    Unlist();
}

// Fills the gap with the last renderer: taking B out of A, B, C, D gives D index 1 and leaves A,
// D, C. The index is reset last, which also makes it right when this renderer is itself the last.
// A repeated call does nothing.
void Renderer::Unlist() {
    if (activeIndex < 0) return;
    List<Renderer*>& renderers = ActiveRenderers();
    renderers.back()->activeIndex = activeIndex;
    renderers[activeIndex] = renderers.back();
    renderers.pop_back();
    activeIndex = -1;
}
