#include "ui/theme/ColorCorrect.h"

#include "engine/render/ColorTable.h"
#include "engine/render/Material.h"

REGISTER_COMPONENT(ColorCorrect)

namespace {
constexpr int kLutSide = 16;
}

List<Color> ColorCorrect::ReadStrip(const Bitmap& strip) {
    if (strip.width < kLutSide * kLutSide || strip.height < kLutSide) throw GameError("the colour strip is too small");
    List<Color> colors;
    for (int blue = 0; blue < kLutSide; ++blue) {
        for (int green = 0; green < kLutSide; ++green) {
            for (int red = 0; red < kLutSide; ++red) colors.push_back(strip.Get(kLutSide * blue + red, green));
        }
    }
    return colors;
}

void ColorCorrect::Init() {
    lut3D = std::make_shared<ColorTable>(kLutSide);
    Material::SetGlobalTexture(Mylut3d, lut3D);
}

void ColorCorrect::UpdateTexture3D() {
    if (!colorLUT) throw GameError("there is no colour strip");
    if (!lut3D) Init();
    lut3D->SetColors(ReadStrip(colorLUT->Rasterise()));
}
