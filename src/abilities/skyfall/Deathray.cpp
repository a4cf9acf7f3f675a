#include "abilities/skyfall/DeathRays.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "heroes/stats/AbilityId.h"

// Every ray seeks one of the strongest zombies. Talents add the small rays, and make each blind the field.
class DeathrayActivatedAbility : public DeathRaysAbility {
    int CountExtraRays() const override { return static_cast<int>(Total(AbilityId::AbilityPowerModifier)); }
    Vec3 AimExtraRay() const override { return LevelManager::instance()->AcquireTargetForAOE(true, false); }
    GVNumber ExtraRayDamage() const override { return SkillUtils::BlastDamage(*this) / 3; }
    float BlindSeconds() const override { return Total(AbilityId::AbilityPowerModifier2); }
};

REGISTER_COMPONENT(DeathrayActivatedAbility)
