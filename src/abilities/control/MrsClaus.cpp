/*
 * In each frame of an active use, OnUpdate freezes the living zombies that have crossed their
 * entry line and notes them in a list. The forwarding state empties that list through
 * ForgetZombies, without which zombies frozen in an earlier use would be passed over.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// While it is active, each zombie is frozen once as it comes in.
class MrsClausActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }
    void ForgetZombies() { debuffedZombies.clear(); }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        if (status != AbilityStatus::ACTIVE) return;
        const List<Ref<Zombie>>& zombies = LevelManager::instance()->activeZombies;
        for (int index = 0; index < zombies.count(); ++index) {
            Zombie& zombie = *zombies[index];
            // The effect alone would not do as a test, as a zombie would be frozen again after
            // each thaw. One that is already frozen from elsewhere is skipped without being noted,
            // so it can still get its freeze later in the use.
            if (debuffedZombies.Contains(&zombie) || zombie.IsDead() || zombie.HasEffect(ZombieDebuff::Frozen))
                continue;
            if (zombie.transform().position().x >= GetPatternedZombieEntryPositionOnX(index)) continue;
            debuffedZombies.push_back(&zombie);
            // The freeze has a length of its own and can outlast the use.
            zombie.ApplyDebuffStates(ZombieDebuff::Frozen, NodeSecondaryValue(AbilityId::HeroAbility), &hero(), 0);
        }
    }

    List<SpawnRef<Zombie>> debuffedZombies;
};

using MrsClausAbilityState = BeginForwardingState<MrsClausActivatedAbility, &MrsClausActivatedAbility::ForgetZombies>;

std::unique_ptr<ActivatedAbilityHeroState> MrsClausActivatedAbility::CreateState() {
    return std::make_unique<MrsClausAbilityState>(hero());
}

REGISTER_COMPONENT(MrsClausActivatedAbility)
