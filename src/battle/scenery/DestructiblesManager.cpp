#include "battle/scenery/DestructiblesManager.h"

#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/scenery/DestructibleObject.h"
#include "core/events/NotificationCenter.h"
#include "core/pools/PoolManager.h"
#include "core/util/RandomLists.h"
#include "engine/render/Camera.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(DestructiblesManager)

namespace {

// Props appear in a stretch of ground just beyond the zombies' entry.
constexpr float kPropStretchStart = 2;
constexpr float kPropStretchLength = 20;
constexpr float kPassedX = -10;

Rect TapAreaOnScreen(const DestructibleObject& prop, const Camera& camera) {
    const auto project = [&](Vec2 corner) {
        return Vec2(camera.WorldToScreenPoint(prop.transform().TransformPoint({corner, 0})));
    };
    const Rect area{prop.tapArea.x, prop.tapArea.y, prop.tapArea.z, prop.tapArea.w};
    return Rect::FromCorners(project(area.min()), project(area.max()));
}

}  // namespace

void DestructiblesManager::OnCreate() {
    LoomSingleton::OnCreate();
    NotificationCenter::AddObserver({this, &DestructiblesManager::BackgroundStartedMoving}, "BackgroundStartedMoving");
}

void DestructiblesManager::BackgroundStartedMoving(const Notification&) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    Cleanup();
    SpawnItems(mission->maxItemsPerSpawn());
}

void DestructiblesManager::SpawnItems(int count) {
    const LevelManager& level = *LevelManager::instance();
    for (int spawned = 0; spawned < count; ++spawned) {
        const Ref<DestructibleObject> prop =
            PoolManager::Get(RandomItem(templates))->GetComponent<DestructibleObject>();
        prop->Reset();
        const float x = level.spawnPoint.x + kPropStretchLength * Random::Value() + kPropStretchStart;
        prop->transform().SetPosition({x, 0, level.GetRandomLane()});
        BackgroundChooser::TempAttach(&prop->gameObject());
        objects.push_back(prop);
    }
}

void DestructiblesManager::Cleanup() {
    for (DestructibleObject* prop : objects) {
        if (prop) prop->gameObject().SetActive(false);
    }
    objects.clear();
}

void DestructiblesManager::DropPassedObjects() {
    for (int index = objects.count() - 1; index >= 0; --index) {
        DestructibleObject* prop = objects[index];
        if (prop && prop->transform().position().x >= kPassedX) continue;
        if (prop) prop->Deactivate();
        objects.RemoveAt(index);
    }
}

void DestructiblesManager::CheckClick(Vec2 clickPos) {
    DropPassedObjects();
    Ref<DestructibleObject> nearest;
    for (DestructibleObject* prop : objects) {
        if (!TapAreaOnScreen(*prop, *Camera::main()).Contains(clickPos)) continue;
        if (!nearest || prop->transform().position().z < nearest->transform().position().z) nearest = prop;
    }
    if (!nearest) return;
    // First, since a blast that ends the stage replaces the list.
    objects.Remove(nearest);
    nearest->Activate();
}
