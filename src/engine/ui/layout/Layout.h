#pragma once

#include "engine/ui/layout/LayoutTypes.h"

class GameObject;

// Runs the layouts and size fitters of whatever has changed. All widths of a tree are settled before its heights,
// since the height of a text depends on its width.
namespace Layout {

// Asks for a rebuild before the next draw. Does nothing for an object that no layout or fitter cares about.
void MarkDirty(GameObject& object);
// Rebuilds the object and everything below it at once, so that their sizes can be read.
void RebuildNow(GameObject& object);
void RebuildPending();

// The size that the object's components ask for, or else the size that it has.
float PreferredSize(const GameObject& object, Axis axis);

// Trees rebuilt since the program started.
int rebuildCount();

}  // namespace Layout
