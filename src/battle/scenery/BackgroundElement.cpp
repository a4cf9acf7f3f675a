#include "battle/scenery/BackgroundElement.h"

#include "battle/scenery/Background.h"
#include "core/util/RandomLists.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/skeleton/WorldSkeleton.h"

REGISTER_COMPONENT(BackgroundElement)
REGISTER_COMPONENT(BackgroundRoot)
REGISTER_COMPONENT(SpriteVariation)
REGISTER_COMPONENT(MoveGround)
REGISTER_COMPONENT(LoadUnloadBackground)
REGISTER_ACTIONS(LoadUnloadBackground, TestLoadBackground, TestUnloadBackground)

namespace {

constexpr char kTrialBackground[] = "Forest";
constexpr float kTreadmillLength = 10;

// A colour by hue, saturation and value. The hue is kept as the purest colour that has it; that of a grey is red.
struct Hsv {
    explicit Hsv(Color color) : value(std::max({color.r, color.g, color.b})) {
        const float least = std::min({color.r, color.g, color.b});
        if (value == least) return;
        hue = (Vec3(color.r, color.g, color.b) - least) / (value - least);
        saturation = (value - least) / value;
    }

    Color ToColor(float alpha) const {
        const Vec3 rgb = glm::mix(Vec3(1), hue, saturation) * value;
        return {rgb.x, rgb.y, rgb.z, alpha};
    }

    Vec3 hue{1, 0, 0};
    float saturation = 0;
    float value;
};

}  // namespace

void BackgroundRoot::ApplyAllElements() {
    for (BackgroundElement* element : gameObject().GetComponentsInChildren<BackgroundElement>()) element->Apply();
}

void SpriteVariation::Apply() {
    if (!applyAtRuntime) return;
    const Ref<SpriteRenderer> renderer = GetComponent<SpriteRenderer>();
    if (randomizeSprite) renderer->sprite = RandomItem(spriteOptions);
    if (randomizeFlipX) renderer->flipX = Random::Value() > 0.5f;
    if (randomizeFlipY) renderer->flipY = Random::Value() > 0.5f;
    if (randomizeColor) renderer->color = Recolor(renderer->color);
}

Color SpriteVariation::Recolor(Color current) const {
    Hsv drawn(RandomItem(colorOptions));
    if (preserveHue) {
        drawn.hue = Hsv(current).hue;
    } else if (preserveLuminance) {
        drawn.value = Hsv(current).value;
    } else {
        return current;
    }
    return drawn.ToColor(current.a);
}

void MoveGround::OnStart() {
    walker = Scenes::FindFirst<WorldSkeleton>();
}

void MoveGround::OnUpdate() {
    Vec3 position = transform().position();
    position.x = std::fmod(position.x + moveSpeed * Time::delta(), kTreadmillLength);
    transform().SetPosition(position);
    if (!walker) return;
    if (const TrackRef track = walker->state().GetCurrent(0)) track->timeScale = moveSpeed / unitsPerSecond;
}

void LoadUnloadBackground::TestLoadBackground() {
    Scenes::Load(Background::SceneOf(kTrialBackground), SceneMode::Additive);
}

void LoadUnloadBackground::TestUnloadBackground() {
    Scenes::Unload(Background::SceneOf(kTrialBackground));
}
