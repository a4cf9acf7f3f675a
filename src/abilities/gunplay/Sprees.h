#pragma once

#include "battle/abilities/ActivatedAbility.h"
#include "core/enums/ZombieDebuff.h"

// The base of abilities that empty a magazine at top speed. Its state only draws the gun: a routine does the rest.
class MagazineAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override;

protected:
    static constexpr float kSecondsPerShot = 0.2f;

    int roundsLeft() const;

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

// For a hero who is held to their gun: keeps it loaded and turns it on another zombie in every frame, for the active
// duration or until the wave is gone, then frees the hero. Those it passes get the debuff, with the time that is left.
Routine SprayTheWave(ActivatedAbility& ability, ZombieDebuff debuff);
