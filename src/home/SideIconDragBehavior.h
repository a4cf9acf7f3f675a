#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/events/PointerHandlers.h"

// Keeps the map still while a drag that began on a side icon lasts.
class MapDragShield : public DragHandler {
public:
    void OnBeginDrag(const PointerEvent& eventData) override;
    void OnEndDrag(const PointerEvent& eventData) override;

protected:
    ~MapDragShield() = default;
};

// The base of the icons at the sides of the map.
class SideIconDragBehavior : public Component, public MapDragShield {};
