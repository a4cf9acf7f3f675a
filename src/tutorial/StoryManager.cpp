#include "tutorial/StoryManager.h"

#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(StoryManager)

bool StoryManager::MissionHasStory(std::string_view missionId, std::string_view placement) const {
    return !GetDialogues(missionId, placement).empty();
}

List<Dialogue> StoryManager::GetDialogues(std::string_view missionId, std::string_view placement) const {
    const auto* scenes = GameLoadingManager::instance()->dialogues.Find(missionId);
    List<Dialogue> lines = scenes ? scenes->ValueOr(placement) : List<Dialogue>();
    lines.Sort([](const Dialogue& a, const Dialogue& b) { return a.index < b.index; });
    return lines;
}
