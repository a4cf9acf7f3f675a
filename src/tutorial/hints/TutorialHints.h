#pragma once

#include <functional>
#include <optional>

#include "core/singletons/LoomSingleton.h"
#include "tutorial/FTUEui.h"
#include "tutorial/TutorialEnums.h"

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
    // Whether the battle has gone on long enough without a hint for one that nobody asked for.
    bool IsRested() const;

    FIELDS(mapButton)

    Ref<GameObject> mapButton;

private:
    void OnUpdate() override;

    void WatchHint();
    void WatchMap();
    void Heed();

    std::optional<TutorialHint> hint;
    // In real seconds.
    float sinceLastChange = 0;
    float quietOnMap = 0;
};
