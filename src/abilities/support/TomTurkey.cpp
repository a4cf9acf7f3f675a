/*
 * Does everything in Gobble, which the hero state forwards to when its animation fires. The
 * squad's damage buff comes first, then the blast if its talent has been learned, and last a roll
 * to slow the wave. The blast knocks back and hits each active zombie, wherever it stands.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/Skill.h"

// Raises the squad's weapon damage. Talents add a blast that throws every zombie back, and the chance to slow them.
class TomTurkeyActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        // Without the node the duration is 0. With it, half a second is added: a secondary value
        // of 8 gives 8.5.
        return GetNode(AbilityId::HeroAbility) ? NodeSecondaryValue(AbilityId::HeroAbility) + 0.5f : 0;
    }

    void Gobble() {
        SkillUtils::BuffSquad(*this, AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility),
                              SkillUtils::BuffNode::NextTalent);

        const SkillTreeNode* blast = GetNode(AbilityId::AbilityPowerModifier);
        // A node can exist at level 0, so finding it is not enough: an unlearned talent must not
        // set off the blast.
        if (blast && blast->currentLevel > 0) BlastAway(*blast);
        // A failed roll leaves the method, so anything that must happen on each use belongs above
        // this line.
        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2))) return;
        SkillUtils::DebuffWave(hero(), ZombieDebuff::Slowed, NodeDuration(AbilityId::AbilityPowerModifier2));
    }

    DERIVED_FIELDS(ActivatedAbility, knockbackDistance)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void BlastAway(const SkillTreeNode& talent) const {
        // Only there because the check wants a variable to write to. The result is not used, as
        // the bonus here is a fixed factor of 2.
        float unusedMultiplier = 1;
        // A hero on his own never gets the bonus, and the condition is then not even checked.
        const bool doubled = Party().count() > 1 && Skill::CheckTeamConditionForNode(talent, unusedMultiplier);
        // The talent's value is a percentage of the base damage: 150 gives a factor of 1.5, or 3
        // when doubled.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (talent.GetCurrentValue() / 100 * (doubled ? 2 : 1));
        const Vec3 centre = hero().transform().position();
        // Walks over a copy, so the loop stays valid if a hit changes the list of active zombies.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            zombie->Knockback(Ground::Direction(centre, zombie->transform().position()), &hero(), 0, knockbackDistance);
            zombie->Hit(SkillUtils::AbilityHit(hero(), damage, centre, {0, 1, 0}, RagdollDamageHint::Ability));
        }
    }

    float knockbackDistance = 45;
};

using TomTurkeyAbilityState =
    EndingWithAnimation<FireForwardingState<TomTurkeyActivatedAbility, &TomTurkeyActivatedAbility::Gobble>>;

std::unique_ptr<ActivatedAbilityHeroState> TomTurkeyActivatedAbility::CreateState() {
    return std::make_unique<TomTurkeyAbilityState>(hero());
}

REGISTER_COMPONENT(TomTurkeyActivatedAbility)
