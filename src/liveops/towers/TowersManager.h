#pragma once

#include "core/enums/GameMode.h"
#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"

class Sprite;
namespace TowerEvent {
class Graph;
class Node;
}  // namespace TowerEvent

ENUM(TowerState, NotComputed, Disabled, NotScheduled, PendingFuture, Active);
// Pending(towers)
enum class TowerGraphicType { SideIcon = 5, MapIcon };

// Pending(towers)
class TowerManagerGeneric {
public:
    bool RequiresHowToPlay() const { return false; }
    void MarkHowToPlayViewed() {}
    TimeSpan remainingTime() const { return {}; }
    int GetMostAdvancedFinishedNode() const { return 0; }
    int NodeCount() const { return 0; }
    bool IsUnlocked() const { return false; }
    std::string FakeTowerMapEntryMissionId() const { return "Miss_ToB1_M"; }
    bool IsMissionRestricted(std::string_view missionId) const { return false; }
    bool IsGraphFinished() const { return false; }
    void FinishMission(std::string_view missionId) {}
    bool FinishBarrier(std::string_view missionId, TowerEvent::Graph* overrideGraph) { return false; }
    int GetActiveInstanceId() const { return -1; }
    std::string TowerName() const { return ""; }
    TowerState State() const { return TowerState::NotScheduled; }
    TowerEvent::Node* FindNode(std::string_view missionId, const TowerEvent::Graph* graph) const { return nullptr; }

    std::shared_ptr<TowerEvent::Graph> activeGraph;
};

// Pending(towers)
class TowerMenuGeneric {
public:
    void ShowContent() {}
    bool IsContentActive() const { return false; }
    void HideContent() {}
    void RefreshNodes() {}
};

// Pending(towers)
class TowerSideIconGeneric : public Component {
public:
    void Initialize(TowerManagerGeneric& towerManager) {}
};

// Pending(towers)
struct TowerInfo {
    GameMode towerType;
    TowerManagerGeneric* towerManagerGeneric;
    TowerMenuGeneric* towerMenuGeneric;
    Ref<GameObject> sideIconTemplate;
    bool isLateralIconInstantiate = false;
    bool isTowerReady = false;
    bool wasUpdateOnMap = false;
};

// Pending(towers)
class TowersManager : public LoomSingleton<TowersManager> {
public:
    bool IsTowerReady(GameMode towerType) const { return false; }
    bool IsTowerOnScreen() const { return false; }
    const Sprite* GetAddressableObject(GameMode towerType, TowerGraphicType type) const { return nullptr; }
    std::string GetTowerTitle(GameMode towerType) const { return ""; }
    TowerMenuGeneric* GetTowerMenuGeneric(GameMode towerType) { return &menu; }
    // Those whose screen shows.
    List<const TowerInfo*> OpenTowers() const {
        List<const TowerInfo*> open;
        for (const TowerInfo& each : towerManagersList) {
            if (each.towerMenuGeneric->IsContentActive()) open.push_back(&each);
        }
        return open;
    }
    TowerManagerGeneric* GetTowerManager(GameMode towerType) { return &tower; }

    List<TowerInfo> towerManagersList;

private:
    TowerManagerGeneric tower;
    TowerMenuGeneric menu;
};
