/*
 * Keeps the icons at the left of the map in step with the state of their features. All fixed icons
 * start hidden, and enabling the component starts a polling routine for each feature. Crux,
 * zeppelin, quest and raid icons are existing objects that are switched on and off. Tower icons
 * are instead created from a prefab and destroyed again, with towerIconInfo listing those now on
 * the bar.
 */
#include "home/LeftSideIconController.h"

#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "liveops/events/EventsManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/towers/TowersManager.h"
#include "liveops/towers/screens/TowerSideIconGeneric.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/model/MissionModel.h"
#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(LeftSideIconController)

namespace {
constexpr float kSideIconPollSeconds = 1;
}

void LeftSideIconController::OnCreate() {
    LoomSingleton::OnCreate();
    for (GameObject* icon : {cruxIconObj, zeppelinIconObj, questIconObj, raidsIconObj}) {
        if (icon) icon->SetActive(false);
    }
}

void LeftSideIconController::OnEnable() {
    StartRoutine(ListenForTob());
    StartRoutine(ListenForCrux());
    StartRoutine(ListenForZeppelin());
    StartRoutine(ListenForQuests());
    // CanSeeRaids touches the icon at once, so it starts only where a raids icon is assigned.
    if (raidsIconObj) StartRoutine(CanSeeRaids());
}

Routine LeftSideIconController::ListenForTob() {
    co_await Until(TowersManager::exists);
    while (true) {
        co_await Seconds(kSideIconPollSeconds);
        for (TowerInfo& tower : TowersManager::instance()->towerManagersList) RefreshTowerIcon(tower);
    }
}

void LeftSideIconController::RefreshTowerIcon(TowerInfo& tower) {
    TowerManagerGeneric& manager = *tower.towerManagerGeneric;
    const bool wanted = manager.State() == TowerState::Active && manager.IsUnlocked() && tower.isTowerReady;
    // Stores the new state and compares it with the old one, so work is done only on a change.
    // False to true creates one icon, true to true does nothing, and true to false removes it.
    if (std::exchange(tower.isLateralIconInstantiate, wanted) == wanted) return;
    // The icon is created before push_back runs, so InstantiateTowerIcon sees only the other tower
    // in towerIconInfo.
    if (wanted)
        return towerIconInfo.push_back(
            {tower.towerType, InstantiateTowerIcon(*tower.lateralIconPrefab, manager, tower.towerType)});
    towerIconInfo.RemoveIf([&](const TowerIconInfo& each) {
        // The object is destroyed here because dropping the entry would only forget the reference.
        if (each.towerType == tower.towerType) Destroy(each.icon);
        return each.towerType == tower.towerType;
    });
}

Ref<GameObject> LeftSideIconController::InstantiateTowerIcon(const GameObject& source,
                                                             TowerManagerGeneric& towerManager, GameMode type) {
    const Ref<GameObject> icon = Instantiate(source, buttonsHolder);
    icon->GetComponent<TowerSideIconGeneric>()->Initialize(towerManager);
    icon->SetActive(true);
    // The bar's own last child stays last, and of two towers this one comes first.
    const bool beforeOtherTower = type == GameMode::ToB && !towerIconInfo.empty();
    // The new icon starts as the last child. With children A and L it has index 2 and moves to 1,
    // giving A, new, L. With A, T and L, a ToB icon moves from 3 to 1 and lands before the other
    // tower T.
    icon->SetSiblingIndex(icon->siblingIndex() - (beforeOtherTower ? 2 : 1));
    return icon;
}

Routine LeftSideIconController::ListenForCrux() {
    co_await Until(CruxManager::exists);
    while (true) {
        co_await Seconds(kSideIconPollSeconds);
        // Fetched anew on each pass and checked for null, as the wait above proves only that the
        // manager existed once.
        const Ref<CruxManager> crux = CruxManager::instance();
        cruxIconObj->SetActive(crux && crux->IsCruxUnlocked() && OnlineManager::instance()->IsCurrentTimeValid() &&
                               crux->HasValidTournamentData());
    }
}

Routine LeftSideIconController::ListenForZeppelin() {
    while (true) {
        // Polls every frame rather than every second, and checks for the manager each time instead
        // of waiting for it first.
        co_await EndOfFrame();
        zeppelinIconObj->SetActive(OfflineProgressionManager::exists() &&
                                   OfflineProgressionManager::instance()->CanShowSideIcon());
    }
}

Routine LeftSideIconController::ListenForQuests() {
    while (true) {
        co_await Seconds(kSideIconPollSeconds);
        questIconObj->SetActive(EventsManager::AreQuestsActive());
    }
}

Routine LeftSideIconController::CanSeeRaids() {
    raidsIconObj->SetActive(false);
    // The hub is tested first, so RaidManager is not asked before the hub exists. This wait
    // happens once; later passes check only the two locks.
    co_await Until([] { return GuildsRaidsManager::exists() && RaidManager::instance()->IsInValidState(); });
    while (true) {
        const GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
        raidsIconObj->SetActive(!hub.BlockGuildsAndRaids() && !hub.IsLeftSideIconLocked());
        co_await Seconds(kSideIconPollSeconds);
    }
}
