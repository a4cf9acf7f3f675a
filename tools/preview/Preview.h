#pragma once

#include <functional>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/List.h"
#include "engine/base/Math.h"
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
    // What the camera sees when the template brings none: world units across, and the point in the middle.
    float view = 48;
    Vec3 focus{0, 6, 0};
    Color background = Color::FromRgb(0x5d5470);
    // Of a skeleton. "all" stands for every one, and "a+b" puts b over a.
    std::vector<std::string> animations;
    std::vector<std::string> skins;
    // Each is "slot=sprite", placed as code would place a weapon.
    std::vector<std::string> held;
    bool bones = false;
};

// Cells of one size in rows, each with a caption below it. `drawCell` gets its room in pixels and returns the caption.
// Without a number of columns, it takes as many as fit.
Bitmap DrawContactSheet(int count, Vec2 cellSize, Color background,
                        const std::function<std::string(Batcher&, int index, const Rect& room)>& drawCell,
                        int columns = 0);

// Every sprite whose name, path or file begins with one of the prefixes, side by side.
Bitmap PreviewSprites(const List<std::string>& prefixes, const PreviewOptions& options);
// A row of frames for each skin and animation, all to one scale. Prints what each row shows.
Bitmap PreviewSkeleton(const std::string& name, const PreviewOptions& options);
// A template of the interface or the world, running with its components.
Bitmap PreviewTemplate(const std::string& path, const PreviewOptions& options);
Bitmap PreviewScene(const std::string& name, const PreviewOptions& options);
