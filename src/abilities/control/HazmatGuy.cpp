/*
 * The state does the work: it rolls for bleeding when it begins, gasses unconfused zombies in each
 * update, and rolls for the reload when it ends. The confused effect is itself the mark of who has
 * been gassed, so no list is kept, and a zombie that loses the effect during the use is gassed
 * again.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Sprays a gas that confuses the zombies, also those that come in late. With luck they bleed too, and he ends with his
// power weapon loaded.
class HazmatGuyActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class HazmatGuyAbilityState : public AbilityState<HazmatGuyActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        // One roll decides for every zombie gassed in this use.
        alsoBleed = SkillUtils::Roll(ability().NodeValue(AbilityId::AbilityPowerModifier));
        _hero->ResetLookAt();
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        // Rolled however the state is left. A hero without a special weapon gains nothing from it.
        if (SkillUtils::Roll(ability().Total(AbilityId::AbilityPowerModifier2)) && _hero->specialWeapon)
            _hero->specialWeapon->InstantReload();
    }

    void Update(float dt) override {
        AbilityState::Update(dt);
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            if (SkillUtils::IsAliveInPlay(zombie) && !zombie->HasEffect(ZombieDebuff::Confused)) Gas(*zombie);
        }
    }

private:
    void Gas(Zombie& zombie) const {
        // A 6 means six seconds of confusion and, if bleeding was rolled, a bleed of 6. The last
        // argument is the text row, which keeps the two texts apart.
        const float seconds = ability().GetActiveDurationTime();
        zombie.ApplyDebuffStates(ZombieDebuff::Confused, seconds, _hero, 0);
        // To a bleed the same number is its strength.
        if (alsoBleed) zombie.ApplyDebuffStates(ZombieDebuff::Bleeding, seconds, _hero, 1);
    }

    bool alsoBleed = false;
};

std::unique_ptr<ActivatedAbilityHeroState> HazmatGuyActivatedAbility::CreateState() {
    return std::make_unique<HazmatGuyAbilityState>(hero());
}

REGISTER_COMPONENT(HazmatGuyActivatedAbility)
