#include "abilities/skyfall/DeathRays.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "heroes/stats/AbilityId.h"

using SacramentoAbilityState = EndingWithAnimation<ActivatedAbilityHeroState>;

// The main ray seeks one of the strongest zombies, and a talent's small ones fall anywhere. Each may blind the field.
class SacramentoActivatedAbility : public DeathRaysAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

private:
    static constexpr float kBlindSeconds = 20;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<SacramentoAbilityState>(hero());
    }

    int CountExtraRays() const override { return static_cast<int>(NodeValue(AbilityId::AbilityPowerModifier)); }
    Vec3 AimExtraRay() const override { return LevelManager::instance()->AcquireTargetForAOE(false, false); }

    // A plain factor, not a percentage.
    GVNumber ExtraRayDamage() const override {
        return GetBaseAbilityDamage(nullptr) * NodeSecondaryValue(AbilityId::AbilityPowerModifier);
    }

    float BlindSeconds() const override {
        return SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2)) ? kBlindSeconds : 0;
    }
};

REGISTER_COMPONENT(SacramentoActivatedAbility)
