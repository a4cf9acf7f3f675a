#include "home/SideIconDragBehavior.h"

#include "missions/map/MapManager.h"

REGISTER_COMPONENT(SideIconDragBehavior)

void MapDragShield::OnBeginDrag(const PointerEvent& eventData) {
    MapManager::instance()->ResetMapTouch();
    MapManager::instance()->DisableControls(false);
}

void MapDragShield::OnEndDrag(const PointerEvent& eventData) {
    MapManager::instance()->ResetMapTouch();
    MapManager::instance()->EnableControls();
}
