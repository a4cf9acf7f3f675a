#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tutorial)
class StoryManager : public LoomSingleton<StoryManager> {
public:
    bool MissionHasStory(std::string_view missionId, std::string_view placement) const { return false; }
};
