#pragma once

#include "core/singletons/LoomSingleton.h"

class Hero;
class Label;
class RectTransform;
struct Notification;

struct Oneliner {
    // The key of its text.
    std::string id;
};

// Holds every hero's remarks, and now and then lets one of the party make one in a bubble over the battle. Heroes and
// their lines take turns, so that nothing is heard twice running and the battle's generator is left alone.
class OnelinerManager : public LoomSingleton<OnelinerManager> {
public:
    // Silences the party until the next battle starts.
    void DisableAll();

    FIELDS(bubble, text, offset)

    // By hero id.
    OrderedMap<std::string, List<Oneliner>> oneLiners;

private:
    void OnCreate() override;
    void OnLateUpdate() override;

    void LevelStarted(const Notification&);
    void MissionEnded(const Notification&) { DisableAll(); }
    void Speak();
    void Hush();
    void FollowSpeaker();

    Ref<RectTransform> bubble;
    Ref<Label> text;
    // From the speaker's feet to the bubble's tail, in world units.
    Vec3 offset{0};

    bool talking = false;
    Ref<Hero> speaker;
    // Real seconds until the bubble comes or goes.
    float timer = 0;
    int turn = 0;
    OrderedMap<std::string, int> linesSpoken;
};
