#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

struct Notification;

// The base of a part of the battle screen that leaves while a story is told, and slides back in after it.
class StoryShy : public Component {
protected:
    // The world x at which it waits.
    explicit StoryShy(float parkedX) : parkedX(parkedX) {}
    void OnCreate() override;

private:
    void StoryStarted(const Notification& note);
    void StoryFinished(const Notification& note);

    float parkedX;
    // From its anchor, so that it still holds if the window changes its shape meanwhile.
    float originalX = 0;
    bool parked = false;
    Tween slide;
};

// The parent of the heroes' cards.
class HeroListHolder : public StoryShy {
public:
    HeroListHolder() : StoryShy(-1000) {}
};
