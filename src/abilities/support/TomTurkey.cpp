#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/Skill.h"

// Raises the squad's weapon damage. Talents add a blast that throws every zombie back, and the chance to slow them.
class TomTurkeyActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        return GetNode(AbilityId::HeroAbility) ? NodeSecondaryValue(AbilityId::HeroAbility) + 0.5f : 0;
    }

    void Gobble() {
        for (Hero* member : Party()) {
            Buff& buff =
                SkillUtils::AddBuff(hero(), *member, AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility),
                                    BuffDurationType::timer, GetActiveDurationTime());
            buff.skillTreeNode = &hero().data->skillTree().skills[kBuffNodeIndex];
        }
        NotificationCenter::PostNotification("InvalidateCache", &hero());

        const SkillTreeNode* blast = GetNode(AbilityId::AbilityPowerModifier);
        if (blast && blast->currentLevel > 0) BlastAway(*blast);
        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2))) return;
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies))
            zombie->ApplyDebuffStates(ZombieDebuff::Slowed, NodeDuration(AbilityId::AbilityPowerModifier2), &hero(), 0);
    }

    DERIVED_FIELDS(ActivatedAbility, knockbackDistance)

private:
    // Its weapon tags say which weapons the buff is for.
    static constexpr int kBuffNodeIndex = 6;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void BlastAway(const SkillTreeNode& talent) const {
        float unusedMultiplier = 1;
        const bool doubled = Party().count() > 1 && Skill::CheckTeamConditionForNode(talent, unusedMultiplier);
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (talent.GetCurrentValue() / 100 * (doubled ? 2 : 1));
        const Vec3 centre = hero().transform().position();
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            zombie->Knockback(Ground::Direction(centre, zombie->transform().position()), &hero(), 0, knockbackDistance);
            zombie->Hit(SkillUtils::AbilityHit(hero(), damage, centre, {0, 1, 0}, RagdollDamageHint::Ability));
        }
    }

    float knockbackDistance = 45;
};

class TomTurkeyAbilityState
    : public FireForwardingState<TomTurkeyActivatedAbility, &TomTurkeyActivatedAbility::Gobble> {
public:
    using FireForwardingState::FireForwardingState;

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> TomTurkeyActivatedAbility::CreateState() {
    return std::make_unique<TomTurkeyAbilityState>(hero());
}

REGISTER_COMPONENT(TomTurkeyActivatedAbility)
