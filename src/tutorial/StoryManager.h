#pragma once

#include "core/singletons/LoomSingleton.h"
#include "tutorial/Dialogue.h"

// Knows which missions have a scene of the story, at the placement "Start" or "End", and what is said in it.
class StoryManager : public LoomSingleton<StoryManager> {
public:
    bool MissionHasStory(std::string_view missionId, std::string_view placement) const;
    // In the order in which they are spoken; empty without a scene.
    List<Dialogue> GetDialogues(std::string_view missionId, std::string_view placement) const;
};
