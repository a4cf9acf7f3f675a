#pragma once

#include <span>
#include <vector>

#include "engine/render/Texture.h"

// A cube of colours that a shader looks its own colour up in, through a sampler3D. It starts black.
class ColorTable : public Texture {
public:
    explicit ColorTable(int side = 16);

    // side * side * side of them, red varying fastest and blue slowest.
    void SetColors(std::span<const Color> colors);

    void Bind() const override;

private:
    // One row for each green and blue.
    Bitmap cells;
    mutable bool uploaded = false;
};
