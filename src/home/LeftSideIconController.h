#pragma once

#include "core/singletons/LoomSingleton.h"
#include "home/SideIconDragBehavior.h"

class GoalsButton;
class TowerManagerGeneric;
struct TowerInfo;
enum class GameMode;

// The icons at the left of the map, for the features that come and go. It asks their managers which to show; what a
// press does is each icon's own business.
class LeftSideIconController : public LoomSingleton<LeftSideIconController>, public MapDragShield {
public:
    FIELDS(buttonsHolder, zeppelinIconObj, cruxIconObj, questIconObj, raidsIconObj, goalsButton)

    Ref<GoalsButton> goalsButton;

private:
    struct TowerIconInfo {
        GameMode towerType;
        Ref<GameObject> icon;
    };

    void OnCreate() override;
    void OnEnable() override;

    Routine ListenForTob();
    Routine ListenForCrux();
    Routine ListenForZeppelin();
    Routine ListenForQuests();
    Routine CanSeeRaids();
    void RefreshTowerIcon(TowerInfo& tower);
    Ref<GameObject> InstantiateTowerIcon(const GameObject& source, TowerManagerGeneric& towerManager, GameMode type);

    Ref<GameObject> buttonsHolder;
    Ref<GameObject> zeppelinIconObj;
    Ref<GameObject> cruxIconObj;
    Ref<GameObject> questIconObj;
    Ref<GameObject> raidsIconObj;
    List<TowerIconInfo> towerIconInfo;
};
