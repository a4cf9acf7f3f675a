/*
 * Flies a pooled projectile along a straight or arched path by elapsed time. The bullet must
 * already stand at its starting point when Launch records the path and resets the clock. Each
 * update then works out the position afresh from the progress, until arrival hands the bullet to
 * its weapon.
 */
#include "battle/combat/weapons/Bullet.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/pools/PoolManager.h"
#include "engine/render/Camera.h"

REGISTER_COMPONENT(Bullet)

void Bullet::Launch(Vec3 aim, float distance, bool inArc) {
    start = transform().position();
    end = aim;
    arcHeight = inArc ? parabolaHeight : 0;
    flightTime = distance / speed;
    elapsed = 0;
    UpdateRotation(0);
}

void Bullet::Carry(GameObject& tracer) {
    tracerParticlePrefab = &tracer.transform();
    tracer.SetParent(&gameObject());
    tracer.transform().SetLocalPosition({0, 0, 0});
    tracer.transform().SetLocalEulerAngles({0, 0, 0});
    tracer.transform().SetLocalScale(Vec3(1));
}

void Bullet::Release() {
    if (tracerParticlePrefab) {
        GameObject* tracer = &tracerParticlePrefab->gameObject();
        PoolManager::Release(tracer);
        tracer->SetParent(gameObject().parent());
    }
    tracerParticlePrefab = {};
    PoolManager::Release(&gameObject());
}

void Bullet::OnUpdate() {
    if (!damageInfo.sourceWeapon) {
        Release();
        return;
    }
    elapsed += Time::delta();
    // A flight time of zero counts as an arrival at once and is never divided by. The end value is
    // exactly 1, which the arrival test below relies on.
    const float progress = elapsed < flightTime ? elapsed / flightTime : 1;
    transform().SetPosition(PointAt(progress));
    if (arcHeight != 0) UpdateRotation(progress);
    if (progress == 1) damageInfo.sourceWeapon->BulletArrived(*this);
}

Vec3 Bullet::PointAt(float progress) const {
    // The lift is zero at both ends and equals arcHeight halfway: for a height of 10 it is 7.5 at
    // a quarter of the way and 10 at half.
    return Math::Lerp(start, end, progress) + Vec3(0, 4 * arcHeight * progress * (1 - progress), 0);
}

// Its picture faces the camera, and points the way that it is seen to go.
void Bullet::UpdateRotation(float progress) {
    // This is the derivative of PointAt by progress, so the picture climbs at first, lies level
    // with the straight path at 0.5 and then dips.
    Vec3 heading = end - start + Vec3(0, 4 * arcHeight * (1 - 2 * progress), 0);
    if (const Camera* camera = Camera::main()) heading = glm::inverse(camera->transform().rotation()) * heading;
    transform().SetEulerAngles({0, 0, std::atan2(heading.y, heading.x) / Math::kDegToRad});
}
