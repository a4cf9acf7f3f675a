#pragma once

#include <string>

#include "engine/scene/Component.h"

class Label;
class RectTransform;

// Where the storyteller stands. `Auto` is near the finger's target, and clear of it. In a battle, `Middle` is on the
// road below its first hero, and `Cards` leaves a larger squad, its abilities and its upgrades in sight.
enum class StorytellerAnchor { Auto, Upper, Middle, Lower, Cards };

// What a tutorial puts over the game: the storyteller, a finger that follows its target, and a mask that leaves only
// that target to tap. It cannot trap the player: while the target is hidden, covered or switched off, all three step
// aside, and they return when it does.
class FTUEui : public Component {
public:
    // The overlay of the scripted lines, over the map and the battle alike.
    static Ref<FTUEui> mapInstance();
    // Whether a tap on the middle of the object would reach it, were no tutorial in the way.
    static bool CanBeTapped(const GameObject& object);
    // Brings it back when the player lets go of the list that was flung away with it, or of the map.
    static void KeepInSight(GameObject& object);

    // Takes a locale key. The storyteller lets taps through.
    void ShowStoryteller(std::string_view textKey, StorytellerAnchor anchor = StorytellerAnchor::Auto);
    void HideStoryteller();
    // Makes the whole screen, and the back key, a button that hides the storyteller and then continues.
    void ActivateStoryTellerButton(Callback continuation);
    void DeactivateStoryTellerButton();

    void PointAt(GameObject& object);
    // Also darkens and blocks the rest of the screen, swallows the back key, and keeps the target in sight.
    void Spotlight(GameObject& object);
    // Takes the mask down too.
    void HideFinger();
    void HideAll();

    // Whether any of it is on the screen.
    bool IsShowing() const;
    bool IsWaitingForTap() const { return waitsForTap; }
    // Whether what it was pointing at has been destroyed.
    bool HasLostTarget() const { return points && !target; }
    // Null while the finger is not on the screen.
    GameObject* pointedObject() const;

    // Brings the screen into line with what was asked for. Its canvas calls this in every frame.
    void Present(bool allowed);
    void Continue();

    FIELDS(mask, hole, storyteller, message, storytellerButton, continueHint, finger)

private:
    void PlaceFinger(const Rect& area);
    void PlaceStoryteller(const Rect* avoided);
    void HoldBackKey(bool hold);

    Ref<GameObject> mask;
    Ref<RectTransform> hole;
    Ref<RectTransform> storyteller;
    Ref<Label> message;
    Ref<GameObject> storytellerButton;
    Ref<GameObject> continueHint;
    Ref<RectTransform> finger;

    Ref<GameObject> target;
    bool points = false;
    bool masks = false;
    bool speaks = false;
    bool waitsForTap = false;
    bool holdsBackKey = false;
    StorytellerAnchor anchor = StorytellerAnchor::Auto;
    Callback onContinue;
    double spokenAt = 0;
};
