#pragma once

#include <string>

#include "core/enums/BuffDurationType.h"
#include "core/enums/BuffEventType.h"
#include "core/enums/EnemyType.h"
#include "core/enums/WeaponEnums.h"
#include "core/enums/ZombieDebuff.h"
#include "heroes/skills/LinearValue.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/TagList.h"

struct TrinketAbilityEntry;

// What a trinket does for the party while a hero holds it. Its amounts grow with the trinket's stars, and its fields
// mean what those of a talent mean.
class TrinketAbility {
public:
    TrinketAbility() = default;
    // A row without a mechanic is reported, and leaves abilityId naming nothing.
    explicit TrinketAbility(const TrinketAbilityEntry& row);

    float GetValueForStars(int stars) const { return LinearValue(valueInitial, valueIncrement, stars); }
    float GetSecondaryValueForStars(int stars) const {
        return LinearValue(secondaryValueInitial, secondaryValueIncrement, stars);
    }
    float GetDurationForStars(int stars) const { return LinearValue(timerInitial, timerIncrement, stars); }
    float GetChanceForStars(int stars) const { return LinearValue(chanceInitial, chanceIncrement, stars); }

    // The amount that grows, for the evolve screen.
    std::string GetValueStringForStars(int stars) const;
    // What the next star adds, as markup; empty when it adds nothing.
    std::string GetNextValueStep(int currentLevel) const { return StepMarkup(valueIncrement, currentLevel); }
    std::string GetNextSecondaryStep(int currentLevel) const {
        return StepMarkup(secondaryValueIncrement, currentLevel);
    }
    std::string GetDurationStep(int currentLevel) const { return StepMarkup(timerIncrement, currentLevel); }
    std::string GetNextChanceStep(int currentLevel) const { return StepMarkup(chanceIncrement, currentLevel); }
    std::string GetDescriptionForStars(int currentStars, bool showUpgrade) const;

    AbilityId abilityId;
    BuffDurationType buffDurationType = BuffDurationType::permanent;
    BuffEventType buffEventType = BuffEventType::none;
    EnemyType enemyType = EnemyType::All;
    float valueInitial = 0;
    float valueIncrement = 0;
    float secondaryValueInitial = 0;
    float secondaryValueIncrement = 0;
    float chanceInitial = 0;
    float chanceIncrement = 0;
    float timerInitial = 0;
    float timerIncrement = 0;
    int capStack = 0;  // 0 for no limit.
    float capValue = 0;
    TagList heroTags;
    TagList weaponTags;
    ZombieDebuff zombieDebuff = ZombieDebuff::All;
    WeaponEffectType weaponEffectToApply = WeaponEffectType::None;
    std::string descriptionId;
    std::string titleId;
    std::string iconName;

private:
    static std::string StepMarkup(float increment, int stars);
};
