#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/base/Color.h"

class MapIconEffect;

// The raids' icon beside the map.
class RaidsSideIcon : public LoomSingleton<RaidsSideIcon> {
public:
    void OpenRaids();

    FIELDS(effectObject, playEffect, color)

private:
    void OnCreate() override;

    // May be absent.
    Ref<MapIconEffect> effectObject;
    bool playEffect = false;
    Color color;
};
