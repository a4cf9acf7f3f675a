#pragma once

#include <memory>
#include <optional>

#include "core/enums/BuffDurationType.h"
#include "core/enums/EnemyType.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"
#include "heroes/stats/TagList.h"

class ActivatedAbility;
class Hero;
class Skill;
class SkillTreeNode;
class TrinketInstance;
class Weapon;
class Zombie;

// A passing change of one mechanic, for one hero or (without a hero) for the whole party. The stat engine counts it
// for as long as it is in its Skill's list. A buff of an action mechanic, such as a heal, acts once instead.
class Buff {
public:
    // An activated ability's buff, of a fixed value.
    Buff(Hero* hero, BuffDurationType durationType, float duration, GVNumber value, ActivatedAbility* ability);
    Buff(Hero* hero, const SkillTreeNode& node, ActivatedAbility* ability, bool tryToUseSecondaryValue,
         float multiplier);
    Buff(Hero* hero, std::shared_ptr<TrinketInstance> trinket, int abilityIndex);

    // Both follow the talent's level and the trinket's stars while the buff lives.
    GVNumber GetValue() const;
    GVNumber GetSecondaryValue() const;
    bool isPartyWide() const { return hero.objectId() == ObjectId(); }

    void Update(float dt);
    void ExecuteBuffOnce();
    void CheckExpirationTrigger(BuffDurationType durationEvent, const Hero* sourceHero);
    // Also once its hero has left the battle.
    bool IsExpired() const;

    Ref<Hero> hero;
    Skill* skill = nullptr;
    bool isSecondarySkill = false;
    bool useSecondaryValue = false;
    TagList weaponTags;
    EnemyType enemyType = EnemyType::All;
    std::optional<GVNumber> overrideValue;
    float duration = 0;  // Seconds left.
    BuffDurationType durationType;
    Ref<ActivatedAbility> ability;
    bool executed = false;
    const SkillTreeNode* skillTreeNode = nullptr;
    std::shared_ptr<TrinketInstance> trinketInstance;
    int trinketAbilityIndex = 0;
    bool eventExpired = false;

private:
    void RememberWaveAndStage();
    bool LifetimeIsOver() const;

    int currentWave = 0;
    int currentLevel = 0;
    Ref<Zombie> currentTarget;
    float multiplier = 1;
};
