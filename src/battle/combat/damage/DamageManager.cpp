/*
 * Finds the zombies that a blast, a shove or a weapon's reach takes in, and hits, pushes or
 * reports them. Hits and shoves walk a private copy of the active wave through ForEachZombie,
 * because what they do to a zombie can change the wave or start another walk. The two targeting
 * tests only read and so go over the live list directly. Each shape is measured on the ground
 * plane, with its outer limit tested per zombie.
 */
#include "battle/combat/damage/DamageManager.h"

#include "battle/combat/damage/Ground.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/party/Party.h"
#include "heroes/stats/SkillsManager.h"

REGISTER_COMPONENT(DamageManager)

namespace {

constexpr float kSectorHalfAngle = 31;
constexpr float kBandWidthPerLength = 0.3f;
// Reached at a length of about 53; longer bands grow no wider.
constexpr float kMaxBandWidth = 16;
constexpr float kBandReachBehind = 10;
constexpr float kLineTolerance = 1e-7f;

}  // namespace

// Appends the active wave to the shared list, walks just that section and cuts it off again. A
// nested walk works behind the outer one: with 12 zombies the outer takes entries 0 to 11, a blast
// inside it starts at 12 and shrinks the list back to 12, so the outer's indexes still hold.
template <class Action>
void DamageManager::ForEachZombie(Action action) {
    const int first = snapshots.count();
    snapshots.Append(LevelManager::instance()->activeZombies);
    const int last = snapshots.count();
    for (int i = first; i < last; ++i) {
        // Holds its own reference instead of one into the list, since a nested walk can grow the
        // list and move its storage. Empty entries are skipped.
        if (const Ref<Zombie> zombie = snapshots[i]) action(zombie);
    }
    snapshots.resize(first);
}

void DamageManager::DealDamageAoE(DamageInformation damageInfo, float range, List<Ref<Zombie>>* hitZombies,
                                  BuffEventType eventType, const List<Ref<Zombie>>* excludedZombies) {
    // Only a missing hint is filled in, so the Explosion hint from Explode survives. The
    // information came by value, so the caller's copy stays as it was.
    if (damageInfo.ragdollDamageHint == RagdollDamageHint::None) damageInfo.ragdollDamageHint = RagdollDamageHint::AOE;
    ForEachZombie([&](const Ref<Zombie>& zombie) {
        if (excludedZombies && excludedZombies->Contains(zombie)) return;
        // The zombie's own radius counts toward the reach, and the rim itself is outside: with
        // range 10 and radius 2, a zombie at 11.9 is hit and one at 12 is not.
        if (range <= Ground::Distance(damageInfo.position, zombie->transform().position()) - zombie->radius) return;
        zombie->Hit(damageInfo);
        // The check keeps the list free of duplicates when a caller passes the same one to several
        // blasts.
        if (hitZombies && !hitZombies->Contains(zombie)) hitZombies->push_back(zombie);
        SkillsManager::instance()->CreateDebuffsForZombieEvent(zombie, eventType, damageInfo.sourceHero);
    });
}

void DamageManager::Explode(Vec3 position, float damageMultiplier, float range) {
    GVNumber best;
    for (const Hero* hero : Party()) {
        // No zombie is passed, so the damage is asked for without a particular target. Empty party
        // places and heroes without a gun are passed over.
        if (hero && hero->rangedWeapon) best = std::max(best, hero->rangedWeapon->GetDamage(nullptr));
    }
    DamageInformation blast(best * damageMultiplier, nullptr, position, {0, 1, 0});
    blast.ragdollDamageHint = RagdollDamageHint::Explosion;
    DealDamageAoE(blast, range);
}

void DamageManager::KnockbackNearZombies(Hero* h, float impactRange, float knockbackDistance) {
    KnockbackZombiesFromPosition(h, h->transform().position(), impactRange, knockbackDistance);
}

void DamageManager::KnockbackZombiesFromPosition(Hero* h, Vec3 position, float impactRange, float knockbackDistance) {
    // The skill total is in percent points: 25 becomes a chance of 0.25.
    const float chanceToSlow =
        SkillsManager::GetTotalSkillValue(h, AbilityId::SlowAfterKnockback).ToFloat_Unsafe() / 100;
    ForEachZombie([&](const Ref<Zombie>& zombie) {
        const Vec3 place = zombie->transform().position();
        // Unlike in DealDamageAoE, the zombie's radius does not count here: its centre has to be
        // nearer than the range.
        if (impactRange <= Ground::Distance(position, place)) return;
        zombie->Knockback(Ground::Direction(position, place), h, chanceToSlow, knockbackDistance);
    });
}

bool DamageManager::TargetCircle(const Hero* sourceHero, const Weapon* wep, const Zombie* currentTarget,
                                 float extraRange) {
    const auto isInSector = [&](const Zombie* zombie) {
        const Vec3 offset = Ground::Flat(zombie->transform().position() - sourceHero->transform().position());
        // The angle is taken from +x, so the sector spans 62 degrees. An offset of 10 along x and
        // 5 along z is about 27 degrees and inside; 10 and 7 is about 35 and outside. Only the
        // zombie's centre is tested.
        return glm::length(offset) <= wep->range + extraRange &&
               std::abs(std::atan2(offset.z, offset.x)) <= kSectorHalfAngle * Math::kDegToRad;
    };
    if (currentTarget) return isInSector(currentTarget);
    return std::ranges::any_of(LevelManager::instance()->activeZombies, isInSector);
}

bool DamageManager::TargetRectangle(const Hero* sourceHero, const Weapon* wep, const Zombie* currentTarget,
                                    List<Ref<Zombie>>* hitZombies, float extraRange) {
    const float length = wep->range + extraRange;
    // A length of 40 gives a band 12 wide, so 6 to each side of the aim.
    const float halfWidth = std::min(kBandWidthPerLength * length, kMaxBandWidth) / 2;
    // In band coordinates, x runs along the aim and y across it, with the hero at zero. A hero of
    // radius 2 and a length of 40 give a band from -8 to 42.
    const Vec2 low{sourceHero->radius - kBandReachBehind, -halfWidth};
    const Vec2 high{sourceHero->radius + length, halfWidth};
    const bool isRanged = dynamic_cast<const RangedWeapon*>(wep) != nullptr;
    const Vec3 origin = sourceHero->transform().position();

    for (const Ref<Zombie>& zombie : LevelManager::instance()->activeZombies) {
        const Vec3 place = zombie->transform().position();
        const Vec3 offset = Ground::Flat(place - origin);
        // Weapons that are not ranged must also have the zombie's centre within the length, which
        // cuts off the far corners of the band.
        if (!isRanged && glm::dot(offset, offset) >= length * length) continue;
        // Without a target the band turns toward each zombie in turn, so nothing lies off to the
        // side and only the distance decides.
        const Vec3 aim = Ground::Direction(origin, currentTarget ? currentTarget->transform().position() : place);
        // Turns the offset into band coordinates by a dot and a cross product. A target right on
        // the hero's spot gives no direction; the band then lies along +x.
        const Vec2 alongAndAcross = aim == Vec3(0) ? Vec2(offset.x, offset.z)
                                                   : Vec2(glm::dot(offset, aim), offset.z * aim.x - offset.x * aim.z);
        // Clamping gives the point of the band nearest to the zombie's centre; they touch if it is
        // closer than the zombie's radius.
        if (glm::distance(glm::clamp(alongAndAcross, low, high), alongAndAcross) >= zombie->radius) continue;
        if (!hitZombies) return true;
        if (!hitZombies->Contains(zombie)) hitZombies->push_back(zombie);
    }
    return false;
}

// Puts point1 + t * (point2 - point1) into the circle's equation and solves the quadratic for t.
// For radius 5 around the origin and a line from (-10, 3) to (10, 3), t is 0.7 and 0.3, which
// gives (4, 3) and (-4, 3). The first crossing is the one farther in the direction of point2.
int DamageManager::BetweenLineAndCircle(Vec2 circleCenter, float circleRadius, Vec2 point1, Vec2 point2,
                                        Vec2& intersection1, Vec2& intersection2) {
    intersection1 = intersection2 = Vec2(0);
    const Vec2 along = point2 - point1;
    const Vec2 fromCenter = point1 - circleCenter;
    const float a = glm::dot(along, along);
    const float b = 2 * glm::dot(fromCenter, along);
    const float c = glm::dot(fromCenter, fromCenter) - circleRadius * circleRadius;
    const float discriminant = b * b - 4 * a * c;
    // Points that coincide make no line and would lead to a division by zero. A discriminant just
    // below zero still passes and counts as a touch.
    if (a <= kLineTolerance || discriminant < -kLineTolerance) return 0;
    if (discriminant < kLineTolerance) {
        intersection1 = point1 + along * (-b / (2 * a));
        return 1;
    }
    const float root = std::sqrt(discriminant);
    intersection1 = point1 + along * ((-b + root) / (2 * a));
    intersection2 = point1 + along * ((-b - root) / (2 * a));
    return 2;
}
