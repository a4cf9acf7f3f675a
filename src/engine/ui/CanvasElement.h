#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/GameObject.h"
#include "engine/scene/RectTransform.h"

class Canvas;
class Graphic;

// What an object of a canvas inherits from itself and the objects above it.
struct CanvasState {
    // In pixels.
    Rect clip;
    Color tint;
    int sortOrder = 0;
    bool greyscale = false;
    bool blocksTaps = true;
};

// The base of the components that a canvas is made of.
class CanvasElement : public Component {
public:
    // The nearest canvas on this object or above it, if any.
    Canvas* canvas() const;
    // Whether a press inside the object's rectangle stops here.
    virtual bool blocksTaps() const { return false; }
    virtual bool Covers(Vec2 screenPoint) const;
    // Changes what this object and those below it inherit.
    virtual void Affect(CanvasState& state) const {}
    virtual Graphic* AsGraphic() { return nullptr; }

protected:
    // Has the layouts that depend on this object's preferred size rebuilt before the next draw.
    void MarkLayoutDirty();
};

// The object's first enabled component that is a T.
template <class T>
T* FindEnabled(const GameObject& object) {
    for (Component* component : object.components()) {
        if (!component->enabled()) continue;
        if (T* match = dynamic_cast<T*>(component)) return match;
    }
    return nullptr;
}

// The same, on the nearest object from this one upward that has one.
template <class T>
T* FindEnabledUpward(const GameObject* object) {
    for (; object; object = object->parent()) {
        if (T* match = FindEnabled<T>(*object)) return match;
    }
    return nullptr;
}
