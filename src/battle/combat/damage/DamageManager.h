#pragma once

#include <cstdint>
#include <string>

#include "battle/combat/damage/DamageInformation.h"
#include "core/enums/BuffEventType.h"
#include "core/singletons/LoomSingleton.h"
#include "engine/base/Color.h"

class Zombie;

// Deals damage and knockback to areas, knows the shapes that weapons reach, and floats damage numbers and messages
// over the battle, no more a second than can be read. Distances are measured on the ground; heroes face +x.
class DamageManager : public LoomSingleton<DamageManager> {
public:
    // Hits all zombies that a circle of that range touches, as hard at its rim as in the middle, and adds them to
    // `hitZombies`.
    void DealDamageAoE(DamageInformation damageInfo, float range, List<Ref<Zombie>>* hitZombies = nullptr,
                       BuffEventType eventType = BuffEventType::none,
                       const List<Ref<Zombie>>* excludedZombies = nullptr);
    // A blast of nobody's, that many times as hard as the party's best gun.
    void Explode(Vec3 position, float damageMultiplier, float range);
    void KnockbackNearZombies(Hero* h, float impactRange, float knockbackDistance);
    void KnockbackZombiesFromPosition(Hero* h, Vec3 position, float impactRange, float knockbackDistance);

    // Whether the target, or without one any zombie, is in the sector that the weapon sweeps.
    static bool TargetCircle(const Hero* sourceHero, const Weapon* wep, const Zombie* currentTarget, float extraRange);
    // Whether any zombie touches the weapon's band along the aim at the target; without one, along the aim at that
    // zombie. Given `hitZombies`, it collects them all there instead, and answers false.
    static bool TargetRectangle(const Hero* sourceHero, const Weapon* wep, const Zombie* currentTarget,
                                List<Ref<Zombie>>* hitZombies, float extraRange);
    // The crossings of a circle with a line, which goes on beyond both points: 0 to 2, and the unused ones are zero.
    static int BetweenLineAndCircle(Vec2 circleCenter, float circleRadius, Vec2 point1, Vec2 point2,
                                    Vec2& intersection1, Vec2& intersection2);

    void ShowDamageText(const DamageInformation& dmgInfo, Vec3 position);
    // A score, which is never dropped.
    void ShowNumberText(int64_t number, Vec3 position, float scale);
    // A buff message waits its turn on the hero.
    void ShowCombatFeedback(const std::string& msg, Vec3 position, Color color, bool emphasize, float duration,
                            bool isABuffMessage = false, Hero* hero = nullptr);
    // Shows it at once, whatever the cap.
    void SetupCombatMessage(const std::string& msg, Vec3 position, Color color, bool emphasize, float duration);

    FIELDS(damageTextPrefab, combatFeedbackTextPrefab, maxCombatTextsPerSec, maxDamageTextsPerSec)

private:
    void OnStart() override;
    template <class Action>
    void ForEachZombie(Action action);
    bool AdmitDamageText();
    bool AdmitCombatText();

    Ref<GameObject> damageTextPrefab;
    Ref<GameObject> combatFeedbackTextPrefab;
    float maxCombatTextsPerSec = 5;
    float maxDamageTextsPerSec = 10;
    // How many were asked for since that moment of game time.
    int damageTextsShown = 0;
    double firstDamageMessageTime = 0;
    int combatTextsShown = 0;
    double firstCombatMessageTime = 0;
    // The copies of the wave that are being walked, end to end: one blast can set off another.
    List<Ref<Zombie>> snapshots;
};
