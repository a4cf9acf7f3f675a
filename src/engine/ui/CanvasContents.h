#pragma once

#include <vector>

#include "engine/ui/CanvasElement.h"

class Batcher;

// A graphic that a player can see, with the part of the screen that it shows in.
struct VisibleGraphic {
    Graphic* graphic;
    Rect screenRect;
};

// All canvases taken together, from back to front.
namespace CanvasContents {

void Draw(Batcher& batcher);
// One object and what is below it, upright and unclipped, stretched over that many pixels. It need not be active
// itself.
void DrawAlone(const GameObject& root, Batcher& batcher, Vec2 pixels);
// Those that Draw would draw: neither transparent, clipped away nor off the screen.
std::vector<VisibleGraphic> VisibleGraphics();

// Every object that a player can see or that takes taps, covered or not.
std::vector<const GameObject*> ObjectsOnScreen();

// The frontmost object that blocks taps at this point, if any, leaving out `ignored` and what is below it.
GameObject* ObjectAt(Vec2 screenPoint, const GameObject* ignored = nullptr);

// While one lives, nothing in the canvases may change, and they are walked once for all the questions asked.
class Snapshot {
public:
    Snapshot();
    Snapshot(const Snapshot&) = delete;
    ~Snapshot();
};

struct Blocker {
    GameObject* object;
    Rect screenRect;
};
// Every object that blocks taps somewhere on the screen, covered or not.
std::vector<Blocker> Blockers();

}  // namespace CanvasContents
