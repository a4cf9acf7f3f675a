#pragma once

#include <functional>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/List.h"
#include "engine/render/Bitmap.h"

class Batcher;

// What the command line asks for, whichever kind of thing is drawn.
struct PreviewOptions {
    int width = 540;
    int height = 960;
    int cellSize = 160;
    // Seconds that pass before the first frame, and between frames.
    float time = 0.1f;
    float interval = 0.1f;
    int frames = 1;
    Color background = Color::FromRgb(0x5d5470);
};

// Every sprite whose name, path or file begins with one of the prefixes, side by side.
Bitmap PreviewSprites(const List<std::string>& prefixes, const PreviewOptions& options);
