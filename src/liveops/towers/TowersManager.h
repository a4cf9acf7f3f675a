#pragma once

#include "core/enums/GameMode.h"
#include "core/singletons/LoomSingleton.h"
#include "liveops/towers/TowerManagerGeneric.h"
#include "liveops/towers/screens/TowerMenuGeneric.h"

class Sprite;

// The pieces of an art pack. `Tower` is the template of the building, and the others are pictures.
ENUM(TowerGraphicType, Tower, End, Goal, Complete, Gradient, SideIcon, MapIcon);

struct TowerInfo {
    FIELDS(towerType, towerManagerGeneric, lateralIconPrefab)

    GameMode towerType = GameMode::ToB;
    Ref<TowerManagerGeneric> towerManagerGeneric;
    Ref<TowerMenuGeneric> towerMenuGeneric;
    bool wasUpdateOnMap = false;
    Ref<GameObject> lateralIconPrefab;
    bool isLateralIconInstantiate = false;
    bool isTowerReady = false;
};

// The art pack that is loaded for a tower.
struct TowerGraphic {
    Ref<GameObject> towerGraphic;
    std::string towerName;
    std::string towerTitle;
};

// The hub of the two towers, which it knows by their game modes. It pairs each manager with its screen and its art.
class TowersManager : public LoomSingleton<TowersManager> {
public:
    TowerManagerGeneric* GetTowerManager(GameMode towerType) const { return InfoOf(towerType).towerManagerGeneric; }
    TowerMenuGeneric* GetTowerMenuGeneric(GameMode towerType) const { return InfoOf(towerType).towerMenuGeneric; }
    bool IsTowerReady(GameMode towerType) const { return InfoOf(towerType).isTowerReady; }

    // The name of its art pack.
    const std::string& GetCurrentInstance(GameMode towerType) const { return GraphicOf(towerType).towerName; }
    Ref<GameObject> GetCurrentGraphic(GameMode towerType) const { return GraphicOf(towerType).towerGraphic; }
    // A text key.
    std::string GetTowerTitle(GameMode towerType) const;
    // Null when the tower has no art pack yet, or the pack no such picture.
    const Sprite* GetAddressableObject(GameMode gameMode, TowerGraphicType type) const;
    void LoadTowersGraphics();

    bool IsTowerOnScreen() const;
    void HideAllTowers();

    FIELDS(towerManagersList)

    List<TowerInfo> towerManagersList;
    // A tower's art pack has been replaced.
    Event<> ChangeTowerIcon;

private:
    void OnStart() override;

    const TowerInfo& InfoOf(GameMode towerType) const;
    const TowerGraphic& GraphicOf(GameMode towerType) const { return towerType == GameMode::ToB ? tobTower : todTower; }
    Routine GetGraphicsResources(TowerInfo* info);

    TowerGraphic tobTower, todTower;
};
