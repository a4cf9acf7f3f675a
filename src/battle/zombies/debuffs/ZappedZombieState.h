#pragma once

#include "battle/zombies/debuffs/StoppingStates.h"

// Stops the zombie, jerks it from one shocked pose to another and deals a quarter of the hero's damage every second.
// Afterwards it walks, whatever it did before.
class ZappedZombieState : public StoppingZombieState {
public:
    explicit ZappedZombieState(Zombie& zombie);

    void Begin() override;
    void Update(float dt) override;
    void End() override;

private:
    void Flash();

    List<const Animation*> poses;
    List<TrackRef> poseTracks;
    DamageTicker ticker;
    GVNumber bleedAmount;
    float flashTimer = 0;
};
