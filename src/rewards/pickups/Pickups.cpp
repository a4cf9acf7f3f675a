/*
 * Moves the pickups that lie on the battlefield, without touching any balance. Each one is placed
 * at its origin, hops to a random spot nearby, rests, and flies to the counter by itself. A tap
 * close to it or CollectAllCoins cuts this short: its routine is stopped and MoveToTop takes over.
 * droppedObjectList holds the pickups that can still be collected, each with the handle of its
 * flight, and coinDestination is the shared target that AimCoinsAt keeps current.
 */
#include "battle/scenery/BackgroundChooser.h"
#include "core/pools/PoolManager.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "rewards/grant/RewardsManager.h"
#include "ui/sprites/SpriteManager.h"

namespace {

constexpr int kPooledCoins = 50;
constexpr int kPooledBonuses = 7;
// World units.
constexpr int kScatter = 10;
constexpr float kLowestHop = 5;
constexpr float kHighestHop = 20;
constexpr Vec3 kTowardCamera{0, 0, -0.04f};
constexpr Vec3 kOffTheGround{0, 0.2f, 0};
// Seconds.
constexpr float kRestTime = 2;
constexpr float kCollectTime = 1;
// A collected pickup closes in ever faster, and is there well before its time is up.
constexpr float kCollectShare = 0.8f;
// Pixels.
constexpr float kTapRadius = 50;

// Keeps a handful of pickups from moving as one.
Routine Hesitate(int mostFrames, float chancePerFrame) {
    // Each round may or may not cost a frame: 5 rounds at 0.5 delay a pickup by 2.5 frames on
    // average, and by 5 at most.
    for (int frame = 0; frame < mostFrames; ++frame) {
        if (Random::Value() > 1 - chancePerFrame) co_await NextFrame();
    }
}

}  // namespace

void RewardsManager::PreparePickups() {
    PoolManager::instance()->CreatePool(goldCoin, kPooledCoins);
    PoolManager::instance()->CreatePool(tokenBonus, kPooledBonuses);
    PoolManager::instance()->CreatePool(nuggetsBonus, kPooledBonuses);
    for (const Ref<GameObject>& pickup : currencyTemplates) {
        // The key is the name of the template's sprite, so a currency finds its own template only
        // if its id equals that name. Others use defaultCurrencyTemplate.
        currencyTemplateMap[pickup->GetComponent<SpriteRenderer>()->sprite->name()] = pickup;
    }
}

void RewardsManager::AimCoinsAt(const Transform& counter) {
    const Camera* mainCamera = Camera::main();
    if (!mainCamera) return;
    const Ray ray = mainCamera->ScreenPointToRay(counter.position());
    // Casts a ray through the counter's screen position onto the plane z = 0, where the pickups
    // can fly to it. If the ray misses, the old destination stays.
    if (const auto distance = Plane{{0, 0, -1}, Vec3(0)}.Raycast(ray)) coinDestination = ray.GetPoint(*distance);
}

void RewardsManager::DropObjectsOnTheGround(GameObject* pickupTemplate, int nbObjects, Vec3 fromPosition,
                                            float duration) {
    for (int i = 0; i < nbObjects; ++i) Drop(PoolManager::Get(pickupTemplate), fromPosition, duration);
}

void RewardsManager::DropCurrencyOnTheGround(std::string_view currencyId, int nbObjects, Vec3 fromPosition,
                                             float duration) {
    const Ref<GameObject> pickupTemplate = currencyTemplateMap.ValueOr(currencyId, defaultCurrencyTemplate);
    for (int i = 0; i < nbObjects; ++i) {
        const Ref<GameObject> object = PoolManager::Get(pickupTemplate);
        // Scale and sprite are set on every drop, because a pooled object may still have those of
        // another currency.
        object->transform().SetLocalScale(scalableCurrenciesDict.ValueOr(currencyId, Vec3(1)));
        object->GetComponent<SpriteRenderer>()->sprite = SpriteManager::instance()->GetGeneralItemSprite(currencyId);
        Drop(object, fromPosition, duration);
    }
}

void RewardsManager::Drop(Ref<GameObject> object, Vec3 fromPosition, float duration) {
    const auto dx = static_cast<float>(Random::Range(-kScatter, kScatter));
    const auto dz = static_cast<float>(Random::Range(-kScatter, kScatter));
    // The height is always 0, however high the origin was.
    const Vec3 ground{fromPosition.x + dx, 0, fromPosition.z + dz};
    // A pooled object would otherwise hesitate where its last flight ended.
    object->transform().SetPosition(fromPosition);
    const RoutineHandle flight = StartRoutine(FlyDroppedObject(object, fromPosition, ground, duration));
    // The handle is kept so that SendToCounter can stop this flight.
    droppedObjectList.push_back({object, flight});
}

// The object may vanish during any wait, so it is tested again after each one. duration is divided
// by and must be above zero, and goldDropCurves needs at least one curve.
Routine RewardsManager::FlyDroppedObject(Ref<GameObject> object, Vec3 fromPosition, Vec3 ground, float duration) {
    BackgroundChooser::TempAttach(object);
    co_await Hesitate(5, 0.5f);

    const float height = Random::Range(kLowestHop, kHighestHop);
    for (float t = 0; t <= duration && object; t += Time::delta()) {
        const Vec3 hop{0, goldDropCurves.front().Evaluate(t / duration) * height, 0};
        object->transform().SetPosition(Math::Lerp(fromPosition, ground, t / duration) + kTowardCamera + hop);
        co_await NextFrame();
    }
    // The last step of the loop usually falls short of the full duration, so the landing point is
    // set exactly.
    if (object) object->transform().SetPosition(ground + kTowardCamera);
    co_await Seconds(kRestTime);

    const Vec3 start = object ? object->transform().position() : ground;
    for (float t = 0; t <= duration && object; t += Time::delta()) {
        // Reads coinDestination anew each frame, so the pickup follows the counter if the view
        // moves.
        object->transform().SetPosition(Math::Lerp(start, coinDestination, t / duration) + kOffTheGround);
        co_await NextFrame();
    }
    if (object) object->SetActive(false);
    // Without this, a later tap or CollectAllCoins would send a pickup that has already arrived.
    droppedObjectList.RemoveIf([&](const DroppedObject& each) { return each.object.get() == object.get(); });
}

bool RewardsManager::CheckCoinClick(Vec2 clickPos) {
    const Camera* mainCamera = Camera::main();
    if (!mainCamera) return false;
    // The test also does the sending: returning true removes the entry from the list, so a pickup
    // is sent only once. At 49 pixels it is taken, at 50 it is not.
    const auto takeIfNear = [&](const DroppedObject& dropped) {
        if (!dropped.object) return false;
        const Vec2 onScreen = mainCamera->WorldToScreenPoint(dropped.object->transform().position());
        if (glm::distance(onScreen, clickPos) >= kTapRadius) return false;
        SendToCounter(dropped);
        return true;
    };
    return droppedObjectList.RemoveIf(takeIfNear) > 0;
}

void RewardsManager::CollectAllCoins() {
    // The list is emptied before the first pickup is sent, so the loop runs over entries that
    // nothing else changes.
    for (const DroppedObject& dropped : std::exchange(droppedObjectList, {})) SendToCounter(dropped);
}

void RewardsManager::SendToCounter(const DroppedObject& dropped) {
    // Two routines would otherwise move the same object. A stopped flight no longer removes its
    // own entry from droppedObjectList, so the caller has to do that, as both callers here do.
    StopRoutine(dropped.flight);
    StartRoutine(MoveToTop(coinDestination, kCollectTime, dropped.object));
}

Routine RewardsManager::MoveToTop(Vec3 finalPos, float time, Ref<GameObject> obj) {
    co_await Hesitate(10, 0.6f);
    for (float t = 0; t <= kCollectShare * time && obj; t += Time::delta()) {
        // Interpolates from the present position, not from the start, which makes the approach
        // speed up: at half the time, one frame covers half of the distance left. With a time of 1
        // second the loop ends after 0.8.
        obj->transform().SetPosition(Math::Lerp(obj->transform().position() + kTowardCamera, finalPos, t / time));
        co_await NextFrame();
    }
    if (obj) obj->SetActive(false);
}
