#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/Buff.h"

// Spells out a plan that doubles the squad's damage, and may leave every zombie confused.
class BrainBoyActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void RaiseTeamDamage() const {
        for (Hero* member : Party()) {
            Buff& buff = SkillUtils::AddBuff(hero(), *member, AbilityId::WeaponDamage, kDamagePercent,
                                             BuffDurationType::timer, GetActiveDurationTime());
            buff.skillTreeNode = &hero().data->skillTree().skills[kBuffNodeIndex];
        }
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

    void TryToConfuse() const {
        const AbilityId talent = AbilityId::AbilityPowerModifier;
        if (!SkillUtils::Roll(HasSidekick() ? NodeSecondaryValue(talent) : NodeValue(talent))) return;
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies))
            zombie->ApplyDebuffStates(ZombieDebuff::Confused, GetActiveDurationTime(), &hero(), 0);
    }

private:
    static constexpr float kDamagePercent = 100;
    // This node's weapon tags say which weapons the buff reaches.
    static constexpr int kBuffNodeIndex = 6;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    bool HasSidekick() const {
        return std::ranges::any_of(Party(), [this](const Hero* member) {
            return member != &hero() && member->data->Tags().Contains("Sidekick");
        });
    }
};

class BrainBoyAbilityState : public AbilityState<BrainBoyActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name != "FIRE") return;
        ability().RaiseTeamDamage();
        ability().TryToConfuse();
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> BrainBoyActivatedAbility::CreateState() {
    return std::make_unique<BrainBoyAbilityState>(hero());
}

REGISTER_COMPONENT(BrainBoyActivatedAbility)
