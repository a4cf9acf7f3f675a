#pragma once

#include <optional>

#include "core/enums/GameMode.h"
#include "home/SideIconDragBehavior.h"
#include "online/operations/RefreshMechanism.h"

class Image;
class MapIconEffect;
class SomethingToClaimBehavior;
class TowerManagerGeneric;
namespace TowerEvent {
class Node;
}

// A running tower's icon beside the map, which counts the nodes that wait for the player.
class TowerSideIconGeneric : public SideIconDragBehavior {
public:
    virtual void Initialize(TowerManagerGeneric& towerManagerBase);
    void OnIconPressed();

    FIELDS(background, somethingToClaim)

protected:
    virtual GameMode towerType() const = 0;

private:
    void OnEnable() override;
    void OnDisable() override;

    void ChangeIconTower();
    void OnNodeFinished(TowerEvent::Node* node) { refresh->ForceRefresh(); }
    Routine RefreshLoop();

    Ref<Image> background;
    Ref<SomethingToClaimBehavior> somethingToClaim;
    Ref<TowerManagerGeneric> towerManager;
    std::optional<RefreshMechanism> refresh;
};

class TowerOfBabylonSideIcon : public TowerSideIconGeneric {
    GameMode towerType() const override { return GameMode::ToB; }
};

class TowerOfDoomSideIcon : public TowerSideIconGeneric {
public:
    void Initialize(TowerManagerGeneric& towerManagerBase) override;

    DERIVED_FIELDS(TowerSideIconGeneric, effect, color, playEffect)

private:
    GameMode towerType() const override { return GameMode::ToD; }

    Ref<MapIconEffect> effect;
    Color color;
    bool playEffect = false;
};
