/*
 * Holds an ability's status, the start of its charge and its flags on the hero's component. The
 * fields are public, so other code can read and set them directly.
 */
#pragma once

#include "engine/base/Color.h"
#include "engine/base/Enum.h"
#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

ENUM(AbilityStatus, NONE, READY, ACTIVE, COOLDOWN, DISABLED);

// Pending(abilities)
class ActivatedAbility : public Component {
public:
    static constexpr Color AbilityColor{1, 0.55f, 0.07f, 1};

    void TriggerInstant() {}
    void Finish() {}
    void StartCooldownTimer() {}
    void DecreaseCooldown(float percent) {}
    void ResetCooldown() {}
    void IncreaseDuration(float percent) {}

    // A new ability starts in cooldown, so it is not READY from the outset.
    AbilityStatus status = AbilityStatus::COOLDOWN;
    DateTime chargeStartTime;
    bool immuneDuringAbility = false;
    bool normalHitsCountAsAbility = false;
};
