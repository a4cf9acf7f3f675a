#include "missions/map/MapManager.h"

REGISTER_COMPONENT(MapManager)

void MapManager::ShowMap(std::optional<FocusOnMissionParameter> focus) {
    content->SetActive(true);
}
void MapManager::HideMap() {
    content->SetActive(false);
}
void MapManager::MapButtonClicked(bool canShowRaidGraph) {
    ShowMap();
}
void MapManager::SomethingHappensWithRaid(bool canShowGraph) {
    MapButtonClicked(canShowGraph);
}
void MapManager::EnableControls() {
    mapControls |= !blockEnableControls;
}
void MapManager::DisableControls(bool _blockEnableControls) {
    mapControls = false;
    blockEnableControls |= _blockEnableControls;
}
void MapManager::RefreshCityPlates() {}
void MapManager::RefreshShopButton() {}
void MapManager::StartMissionUnlockAnimation() {}
void MapManager::ResetMapTouch() {}
void MapManager::MoveToPositionAnimated(Vec2 position) {}
