#pragma once

#include "core/events/NotificationCenter.h"

// Counts what a squad loses in battle.
class Casualties : public Object {
public:
    // A restart of the game forgets who watches, so this is called again after one. Doing so twice does no harm.
    void Watch() {
        NotificationCenter::AddObserver({this, &Casualties::CountFallen}, "HeroDie");
        NotificationCenter::AddObserver({this, &Casualties::CountWipe}, "AllHeroesDead");
    }

    int wipes = 0;
    int fallen = 0;

private:
    void CountFallen(const Notification&) { ++fallen; }
    void CountWipe(const Notification&) { ++wipes; }
};
