#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

ENUM(AbilityStatus, NONE, READY, ACTIVE, COOLDOWN, DISABLED);

// Pending(battle)
class ActivatedAbility : public Component {
public:
    void TriggerInstant() {}
    void StartCooldownTimer() {}
    void DecreaseCooldown(float percent) {}
    void ResetCooldown() {}
    void IncreaseDuration(float percent) {}

    AbilityStatus status = AbilityStatus::COOLDOWN;
};
