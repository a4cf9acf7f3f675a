#include "liveops/offers/wheel/screens/WheelGenerator.h"

#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/offers/wheel/WheelModel.h"
#include "rewards/model/Reward.h"
#include "ui/widgets/RewardIcon.h"

namespace Gravewild::Wheel {

REGISTER_COMPONENT(WheelSection)
REGISTER_COMPONENT(WheelGenerator)

namespace {

constexpr float kInnerShade = 0.5f;
// A divider is drawn pointing to the right.
constexpr float kDividerTurn = 90;

Color ColorOfHue(float hue) {
    const auto channel = [&](float shift) { return Math::Clamp01(std::abs(Math::Repeat(hue * 6 + shift, 6) - 3) - 1); };
    return {channel(0), channel(4), channel(2), 1};
}

}  // namespace

void WheelSection::SetColors(Color innerColor, Color outerColor) {
    const auto material = std::make_shared<Material>("wheel_section");
    material->SetColor("_Color1", innerColor);
    material->SetColor("_Color2", outerColor);
    img->SetMaterial(material);
    // Only a picture outside the atlas tells the shader where in the disc it is.
    img->SetSprite(Sprite::White()->texture()->sprite());
}

void WheelGenerator::GenerateWheel(const WheelModel& model) {
    Cleanup();
    sectionCount = model.slotCount();
    float start = 0;
    for (int position = 0; position < sectionCount; ++position) {
        const WheelSlot& option = model.GetActiveSlot(position);
        WheelSection& section = AddSection(start, option.fraction(), option.color);
        section.reward->SetupRewardGraphics(std::make_shared<Reward>(*option.reward), true, nullptr, false);
        section.count->SetText(ToText(option.reward->value));
        start += option.fraction();
    }
}

void WheelGenerator::TestGeneration() {
    Cleanup();
    const float fraction = 1 / static_cast<float>(sectionCount);
    for (int i = 0; i < sectionCount; ++i) {
        const float start = fraction * static_cast<float>(i);
        AddSection(start, fraction, ColorOfHue(start));
    }
}

void WheelGenerator::Cleanup() {
    DestroyChildren(*sectionParent);
    DestroyChildren(*splitParent);
}

WheelSection& WheelGenerator::AddSection(float start, float fraction, Color color) {
    const float angle = -360 * start;
    const Ref<WheelSection> section = Instantiate(sectionTemplate, sectionParent);
    section->transform().SetLocalEulerAngles({0, 0, angle});
    section->img->SetFillAmount(fraction);
    section->SetColors(color * kInnerShade, color);
    section->contentRoot->SetLocalEulerAngles({0, 0, -360 * fraction / 2});
    Instantiate(splitTemplate, splitParent)->transform().SetLocalEulerAngles({0, 0, angle + kDividerTurn});
    return *section;
}

}  // namespace Gravewild::Wheel
