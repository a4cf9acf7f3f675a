#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "engine/scene/Component.h"
#include "engine/skeleton/TrackEntry.h"

class Hero;
class HeroAnimations;
class HeroEvents;
class Weapon;
class WorldSkeleton;

// What a hero is doing; there is one at a time. From Begin to End it hears every event of the hero's skeleton, whatever
// the track. An override of Begin or End calls this class's first.
class HeroState : public Object {
public:
    HeroState(Hero& hero, int trackIndex);

    virtual void Update(float dt) {}
    virtual void LateUpdate(float dt) {}
    virtual void Begin(HeroState* lastState);
    virtual void End(HeroState* nextState);
    // An event "PLAY_x" plays the sound x.
    virtual void ProcessEvent(TrackRef entry, const AnimationEvent& event);
    virtual void CreateOnCombatStartBuffs() {}

protected:
    WorldSkeleton& skeleton() const;
    // On this state's track. A null animation shows nothing.
    TrackRef Play(const Animation* animation, bool loop) const;
    // Keeps the weapon, if any, on the bone of its grip.
    void FollowGrip(Weapon* weapon) const;

    Ref<Hero> _hero;
    Ref<HeroAnimations> _heroAnims;
    Ref<HeroEvents> _heroEvents;
    int trackIndex;
};

// Something that a hero does beside the main state, which waits for it meanwhile.
class AdditiveState : public Object {
public:
    AdditiveState(Hero& hero, int trackIndex);

    virtual void Update(float dt) {}
    virtual void LateUpdate(float dt) {}
    virtual void Begin();
    virtual void End();
    virtual void ProcessEvent(TrackRef entry, const AnimationEvent& event) {}

    bool stateActive = false;

protected:
    Ref<Hero> _hero;
    Ref<HeroAnimations> _heroAnims;
    int trackIndex;
};
