#pragma once

#include "engine/scene/Component.h"

class ColorTable;
class Sprite;
struct Bitmap;

// Turns a colour-grading strip into the table that shaders read as "mylut3d". The strip is 16 squares of 16 by 16 side
// by side: red grows to the right within a square, green downward, and blue from square to square.
class ColorCorrect : public Component {
public:
    static constexpr char Mylut3d[] = "mylut3d";

    // Red varies fastest, blue slowest. Throws for a strip that is too small.
    static List<Color> ReadStrip(const Bitmap& strip);
    void Init();
    void UpdateTexture3D();

    FIELDS(colorLUT)

private:
    void OnStart() override { UpdateTexture3D(); }

    const Sprite* colorLUT = nullptr;
    std::shared_ptr<ColorTable> lut3D;
};
