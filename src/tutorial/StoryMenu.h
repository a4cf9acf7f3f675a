#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tutorial)
class StoryMenu : public LoomSingleton<StoryMenu> {
public:
    void ShowLevelStartedStory() {}
    bool IsContentActive() const { return false; }
    void ShowMissionFinishedStory() {}
    void FinishStory() {}
};
