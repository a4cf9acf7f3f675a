/*
 * Throws decoys that draw the living zombies on the screen toward them. Each throw starts a
 * routine that carries its decoy through the air, leaves it on the ground for a while and then
 * removes it. The routine renews the lure every frame, and the list of thrown decoys lets
 * OnDisable clear up those whose routines are cut short.
 */
#include "battle/combat/weapons/SpecialWeapon.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"

REGISTER_COMPONENT(SpecialWeapon)
REGISTER_COMPONENT(DecoyWeapon)

namespace {

constexpr Vec2 kDecoyLandingX{10, 15};
constexpr Vec2 kDecoyLandingZ{-23, 34};
constexpr float kDecoyThrowHeight = 25;
constexpr Vec3 kDecoyDepthOffset{0, 0, -0.04f};

bool CanBeLured(const Zombie* zombie) {
    return !zombie->IsDead() && zombie->IsOnScreen();
}

}  // namespace

bool DecoyWeapon::HasTarget(float) const {
    return std::ranges::any_of(LevelManager::instance()->activeZombies, CanBeLured);
}

void DecoyWeapon::Fire(Zombie*, int, bool) {
    PlayShootSound();
    UseAmmo();
    // The landing point is random within a fixed area and ignores where the zombies stand.
    const Vec3 end{Random::Range(kDecoyLandingX.x, kDecoyLandingX.y), 0,
                   Random::Range(kDecoyLandingZ.x, kDecoyLandingZ.y)};
    const Ref<GameObject> decoy = Instantiate(*decoyBullet, nullptr);
    decoy->transform().SetPosition(transform().position());
    thrown.push_back(decoy);
    StartRoutine(Move(_hero->transform().position() + kDecoyDepthOffset, decoy, end + kDecoyDepthOffset));
}

Routine DecoyWeapon::Move(Vec3 start, Ref<GameObject> decoy, Vec3 end) {
    for (float timer = 0; timer <= animationTime; timer += Time::delta()) {
        // Repeated each frame, so that zombies who come onto the screen later are lured too, and
        // all of them follow the decoy as it moves.
        Lure(*decoy);
        const float progress = Math::InverseLerp(0, animationTime, timer);
        // The curve gives a share of the throw height: a value of 0.5 lifts the decoy 12.5 above
        // the straight line.
        const Vec3 lift{0, decoyBulletCurve.Evaluate(progress) * kDecoyThrowHeight, 0};
        decoy->transform().SetPosition(Math::Lerp(start, end, progress) + lift);
        co_await NextFrame();
    }
    // From here the decoy is no longer moved by this routine, only kept as a lure.
    BackgroundChooser::TempAttach(decoy);
    for (float timer = 0; timer <= stayOnGroundTime; timer += Time::delta()) {
        Lure(*decoy);
        co_await NextFrame();
    }
    // Taken off the list first, so that OnDisable cannot withdraw the same decoy again.
    thrown.Remove(decoy);
    Withdraw(*decoy);
}

// No decoy outlasts the weapon that moves it.
void DecoyWeapon::OnDisable() {
    // The routines stop before their decoys are destroyed, since they would go on using them.
    StopAllRoutines();
    for (const Ref<GameObject>& decoy : std::exchange(thrown, {})) {
        if (decoy) Withdraw(*decoy);
    }
}

void DecoyWeapon::Lure(GameObject& decoy) {
    for (const Ref<Zombie>& zombie : LevelManager::instance()->activeZombies) {
        if (!CanBeLured(zombie)) continue;
        zombie->Taunt(&decoy);
        zombie->targetPosition = decoy.transform().position();
    }
}

void DecoyWeapon::Withdraw(GameObject& decoy) {
    // The level may already be gone when the weapon is disabled, and then there are no zombies to
    // release.
    if (LevelManager::exists()) {
        for (const Ref<Zombie>& zombie : LevelManager::instance()->activeZombies) {
            // Zombies are released before the decoy is destroyed, while the pointer that they were
            // taunted with is still valid.
            if (zombie && !zombie->IsDead()) zombie->UnTaunt(&decoy);
        }
    }
    Destroy(&decoy);
}
