#pragma once

#include <string>

#include "core/singletons/LoomSingleton.h"
#include "engine/base/Color.h"

struct DamageInformation;
class Hero;

// Pending(battle)
class DamageManager : public LoomSingleton<DamageManager> {
public:
    void DealDamageAoE(const DamageInformation& damageInfo, float range) {}
    void ShowDamageText(const DamageInformation& dmgInfo, Vec3 position) {}
    void SetupCombatMessage(const std::string& msg, Vec3 position, Color color, bool emphasize, float duration) {}
    void KnockbackNearZombies(Hero* h, float impactRange, float knockbackDistance) {}
    void ShowCombatFeedback(const std::string& msg, Vec3 position, Color color, bool emphasize, float duration,
                            bool isABuffMessage, Hero* hero) {}
};
