#include "liveops/towers/TowersManager.h"

#include "engine/platform/Files.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Templates.h"
#include "missions/map/MapManager.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(TowersManager)

namespace {

std::string TowerAssetName(GameMode tower, TowerGraphicType type, std::string_view artPack) {
    return fmt::format("{}_{}_{}", tower == GameMode::ToB ? "TOB" : "TOD", EnumName(type), artPack);
}

// The server names the pack, so there may be none.
Ref<GameObject> LoadBuilding(GameMode tower, std::string_view artPack) {
    const std::string name = TowerAssetName(tower, TowerGraphicType::Tower, artPack);
    const std::string path = fmt::format("Towers/{}", name);
    return Files::IsPlainName(name) && Templates::Exists(path) ? Templates::Load(path) : nullptr;
}

}  // namespace

void TowersManager::OnStart() {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    const MapManager& map = *MapManager::instance();
    for (TowerInfo& tower : towerManagersList) {
        if (tower.towerType == GameMode::ToB) {
            tower.towerMenuGeneric = map.towerOfBabylonManager;
            tower.towerManagerGeneric->InitializeManager(profile.tobSave, ScheduleType::TowerOfBabylon);
        } else {
            tower.towerMenuGeneric = map.towerOfDoomManager;
            tower.towerManagerGeneric->InitializeManager(profile.towerOfDoomSave, ScheduleType::TowerOfDoom);
        }
    }
    LoadTowersGraphics();
}

const TowerInfo& TowersManager::InfoOf(GameMode towerType) const {
    const auto info = std::ranges::find(towerManagersList, towerType, &TowerInfo::towerType);
    if (info == towerManagersList.end()) throw GameError(fmt::format("{} is no tower", EnumName(towerType)));
    return *info;
}

std::string TowersManager::GetTowerTitle(GameMode towerType) const {
    const std::string& title = GraphicOf(towerType).towerTitle;
    // Without a server no art is loaded, yet a busy hero's card still has to say where they are.
    return title.empty() ? GetTowerManager(towerType)->GetTowerTitle() : title;
}

const Sprite* TowersManager::GetAddressableObject(GameMode gameMode, TowerGraphicType type) const {
    if (gameMode != GameMode::ToB && gameMode != GameMode::ToD) return nullptr;
    const std::string& artPack = GetCurrentInstance(gameMode);
    return artPack.empty() ? nullptr : Sprite::Find(TowerAssetName(gameMode, type, artPack));
}

void TowersManager::LoadTowersGraphics() {
    StopAllRoutines();
    for (TowerInfo& tower : towerManagersList) StartRoutine(GetGraphicsResources(&tower));
}

Routine TowersManager::GetGraphicsResources(TowerInfo* info) {
    const Ref<TowerManagerGeneric> tower = info->towerManagerGeneric;
    co_await Until(
        [tower] { return tower->State() == TowerState::PendingFuture || tower->State() == TowerState::Active; });
    const std::string artPack = tower->GetTowerArtPack();
    if (GetCurrentInstance(info->towerType) == artPack) co_return;
    const Ref<GameObject> building = LoadBuilding(info->towerType, artPack);
    if (!building) co_return;

    (info->towerType == GameMode::ToB ? tobTower : todTower) = {building, artPack, tower->GetTowerTitle()};
    info->isTowerReady = true;
    ChangeTowerIcon();
    MapManager::instance()->requestCityPlatesUpdate = true;
}

bool TowersManager::IsTowerOnScreen() const {
    return std::ranges::any_of(towerManagersList, [](const TowerInfo& tower) {
        return tower.towerMenuGeneric && tower.towerMenuGeneric->IsContentActive();
    });
}

void TowersManager::HideAllTowers() {
    for (const TowerInfo& tower : towerManagersList) {
        if (tower.towerMenuGeneric->IsContentActive()) tower.towerMenuGeneric->HideContent();
    }
}
