#pragma once

#include <unordered_set>

#include "engine/ui/CanvasElement.h"

// As FindEnabled, for the few types that a layout asks every object of a screen for, several times over. Finding out
// anew which components are no T would take most of its time.
template <class T>
T* FindLayoutPart(const GameObject& object) {
    static std::unordered_set<const ComponentType*> otherTypes;
    for (Component* component : object.components()) {
        if (!component->enabled() || otherTypes.contains(&component->componentType())) continue;
        if (T* match = dynamic_cast<T*>(component)) return match;
        otherTypes.insert(&component->componentType());
    }
    return nullptr;
}
