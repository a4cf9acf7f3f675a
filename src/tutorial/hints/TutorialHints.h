#pragma once

#include <functional>
#include <optional>

#include "core/enums/TutorialEnums.h"
#include "core/singletons/LoomSingleton.h"
#include "tutorial/FTUEui.h"

class HeroHolderMenu;

// What a data-driven tutorial says and points at. It masks nothing, and always ends by itself.
struct TutorialHint {
    std::string_view text;
    Ref<GameObject> target;
    StorytellerAnchor anchor = StorytellerAnchor::Auto;
    // Offered when its time is up, and also when it is heeded unless there is a `next`.
    TutorialCondition hide = TutorialCondition::None;
    TutorialCondition next = TutorialCondition::None;
    // Without this, and with a `next`, it waits for a tap anywhere.
    std::function<bool()> isHeeded;
};

// Keeps the one hint that is up, and tells the state machine what became of it. It also offers the conditions that wait
// for a quiet moment on the map.
class TutorialHints : public LoomSingleton<TutorialHints> {
public:
    void Show(TutorialHint shown);
    void Hide();
    // Whether the battle has gone on long enough without any guidance for a hint that nobody asked for. To point at
    // the same kind of thing twice running takes longer, which gives the other reminders their turn.
    bool IsRested(TutorialCondition hide) const;
    // Keeps the map quiet for longer, for a player who has just been shown a place on it.
    void LeaveTimeToExplore();
    bool IsPlayerExploring() const { return quietOnMap < 0; }
    // The card of the hero who has had the least gold spent on them. Null without a party.
    static HeroHolderMenu* NeglectedCard();

    FIELDS(mapButton)

    Ref<GameObject> mapButton;

private:
    void OnUpdate() override;

    void WatchHint();
    void WatchMap();
    void Heed();

    std::optional<TutorialHint> hint;
    TutorialCondition lastHide = TutorialCondition::None;
    // In real seconds.
    float sinceLastChange = 0;
    // Below zero while the player is left time to explore.
    float quietOnMap = 0;
};
