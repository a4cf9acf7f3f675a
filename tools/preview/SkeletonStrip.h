#pragma once

#include "Preview.h"

// What the command line asks to see of a skeleton. In both lists, "all" stands for every one.
struct SkeletonStripOptions {
    std::string skeleton;
    // "a+b" plays b on a track over a. None shows the setup pose.
    std::vector<std::string> animations;
    std::vector<std::string> skins;
    // "slot=sprite", placed as code would place a weapon.
    std::vector<std::string> held;
    bool bones = false;
};

// A row of frames for each skin and animation, all to one scale. Prints what each row shows.
Bitmap PreviewSkeleton(const SkeletonStripOptions& strip, const PreviewOptions& options);
