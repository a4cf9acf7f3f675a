#include "liveops/towers/screens/TowerSideIconGeneric.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/ui/Image.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/MapIconEffect.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(TowerOfBabylonSideIcon)
REGISTER_COMPONENT(TowerOfDoomSideIcon)
REGISTER_ACTIONS(TowerSideIconGeneric, OnIconPressed)

namespace {
constexpr float kPendingCountSeconds = 25;
}

void TowerSideIconGeneric::Initialize(TowerManagerGeneric& towerManagerBase) {
    towerManager = &towerManagerBase;
    ChangeIconTower();
}

void TowerSideIconGeneric::OnEnable() {
    refresh.emplace(this, kPendingCountSeconds, 0);
    refresh->EnableTimeValidaton(false);
    StartRoutine(RefreshLoop());
    GlobalCallbacks::OnTowerNodeFinished.Register(this, &TowerSideIconGeneric::OnNodeFinished);
    TowersManager::instance()->ChangeTowerIcon.Add(this, &TowerSideIconGeneric::ChangeIconTower);
    // The art may have changed during a battle.
    ChangeIconTower();
}

void TowerSideIconGeneric::OnDisable() {
    GlobalCallbacks::OnTowerNodeFinished.Unregister(this, &TowerSideIconGeneric::OnNodeFinished);
    if (TowersManager::exists())
        TowersManager::instance()->ChangeTowerIcon.Remove(this, &TowerSideIconGeneric::ChangeIconTower);
}

void TowerSideIconGeneric::ChangeIconTower() {
    background->SetSprite(TowersManager::instance()->GetAddressableObject(towerType(), TowerGraphicType::SideIcon));
}

Routine TowerSideIconGeneric::RefreshLoop() {
    co_await NextFrame();
    while (true) {
        if (towerManager->State() == TowerState::Active)
            somethingToClaim->ShowSomethingToClaim(towerManager->GetTowerPendingNodes());
        co_await refresh->WaitForRefresh();
    }
}

void TowerSideIconGeneric::OnIconPressed() {
    if (!towerManager->RequiresHowToPlay())
        return TowersManager::instance()->GetTowerMenuGeneric(towerType())->ShowContent();
    MapManager::instance()->FocusOnTobMission(towerType());
    MapManager::instance()->ResetMapTouch();
}

void TowerOfDoomSideIcon::Initialize(TowerManagerGeneric& towerManagerBase) {
    TowerSideIconGeneric::Initialize(towerManagerBase);
    effect->gameObject().SetActive(playEffect);
    effect->SetColor(color);
}
