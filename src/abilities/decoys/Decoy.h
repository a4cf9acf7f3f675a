#pragma once

#include "engine/scene/Component.h"

class ActivatedAbility;

// The thing that an ability throws to draw every zombie. It may outlive the use, and only one is out at a time.
// Its owner calls Discard when it is destroyed.
class Decoy {
public:
    // Just inside the entry line, and away from the edges of the road.
    static Vec3 ChooseLanding();

    // Discards the one that is out, and makes a new one at the hero.
    GameObject& Replace(ActivatedAbility& owner, const GameObject& source);
    // The routine that flies it, awaits Lure and ends with Remove.
    void Start(ActivatedAbility& owner, Routine routine);
    // Draws every zombie for that long, also those that arrive meanwhile.
    Routine Lure(float seconds);
    // Lets the zombies go and destroys it.
    void Remove();
    // The same from outside its routine, which stops.
    void Discard();
    // Removes it in a small blast, with a percentage of the plain damage of its owner's gun.
    void Explode(ActivatedAbility& owner, GameObject* effect, float percent);

    // Null while none is out.
    GameObject* object() const { return object_; }

private:
    Ref<GameObject> object_;
    RoutineHandle routine_;
};
