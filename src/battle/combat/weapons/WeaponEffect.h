#pragma once

#include <string>

#include "core/enums/WeaponEnums.h"
#include "engine/base/Fields.h"

// Something that a hit may do to a zombie besides damage. Chances are in percent.
struct WeaponEffect {
    WeaponEffect() = default;
    // An effect made at run time, whose chance does not depend on stars.
    WeaponEffect(WeaponEffectType effectType, float chance, float param)
        : type(effectType), effectParameter(param), chanceToTriggerCurrent(chance) {}

    // With `showUpgrade`, what the next star adds follows the chance in green.
    std::string GetEffectDescription(int stars, bool showUpgrade) const;

    FIELDS(type, chanceToTrigger, effectParameter, chanceToTriggerCurrent)

    WeaponEffectType type = WeaponEffectType::None;
    // For each star of the owned weapon.
    float chanceToTrigger = 0;
    // A duration or a strength, depending on the type; 0 stands for the type's default.
    float effectParameter = 0;
    float chanceToTriggerCurrent = 0;
};
