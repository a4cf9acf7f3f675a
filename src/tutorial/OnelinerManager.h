#pragma once

#include "core/singletons/LoomSingleton.h"

class Hero;
class Image;
class Label;
class RectTransform;
struct Notification;

struct Oneliner {
    // The key of its text.
    std::string id;
};

// Holds every hero's remarks, and now and then lets one of the party make one, in a bubble beside the squad. Heroes and
// their lines take turns, so that nothing is heard twice running and the battle's generator is left alone.
class OnelinerManager : public LoomSingleton<OnelinerManager> {
public:
    // Silences the party until the next battle starts.
    void DisableAll();

    FIELDS(bubble, portrait, text, place)

    // By hero id.
    OrderedMap<std::string, List<Oneliner>> oneLiners;

private:
    void OnCreate() override;
    void OnLateUpdate() override;

    void LevelStarted(const Notification&);
    void MissionEnded(const Notification&) { DisableAll(); }
    void Speak();
    void Hush();

    Ref<RectTransform> bubble;
    Ref<Image> portrait;
    Ref<Label> text;
    // Where the bubble's tail ends, in the world: over the road, in front of any party.
    Vec3 place{0};

    bool talking = false;
    Ref<Hero> speaker;
    // Real seconds until the bubble comes or goes.
    float timer = 0;
    int turn = 0;
    OrderedMap<std::string, int> linesSpoken;
};
