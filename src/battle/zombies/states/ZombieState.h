#pragma once

#include "battle/zombies/ZombieAnimations.h"
#include "engine/skeleton/TrackEntry.h"

class AnimationState;
class Zombie;
struct DamageInformation;

// What main states and debuffs share: their zombie, which they live as long as, and its animations.
class ZombiePart : public Object {
protected:
    explicit ZombiePart(Zombie& zombie);

    // Throws when the skeleton lacks it.
    const Animation* GetAnimation(std::string_view name) const;
    List<const Animation*> GetAnimations(const List<std::string>& names) const;
    AnimationState& tracks() const;

    Zombie& zombie;
    const ZombieAnimations& animations;
};

// How a zombie moves and animates. It is in one such state at a time, and flinches at a hit in all but the last.
class ZombieState : public ZombiePart {
public:
    explicit ZombieState(Zombie& zombie);

    virtual void Begin() {}
    virtual void Update(float dt);
    virtual void LateUpdate(float dt) {}
    virtual void End() {}
    virtual void Hit(const DamageInformation& damageInfo);

protected:
    void StopFlinching();

private:
    void OnFlinched(TrackRef) { StopFlinching(); }

    const Animation* hitAnim;
    const Animation* hitAnimMelee;
    TrackRef hitTrack;
};
