#pragma once

#include "engine/scene/Component.h"

namespace LoomExtensions {

// Switches the object only when its own flag differs.
inline void SetActiveFast(GameObject& g, bool active) {
    if (g.activeSelf() != active) g.SetActive(active);
}
// Throws for an empty reference.
inline void SetActiveFast(const Ref<GameObject>& g, bool active) {
    SetActiveFast(*g, active);
}

}  // namespace LoomExtensions

using LoomExtensions::SetActiveFast;
