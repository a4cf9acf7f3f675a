// ShowMap: the storyteller introduces herself while the camera crosses the country, then points at the first mission.

#include "battle/driver/LevelManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/MapIsClear.h"

namespace {

constexpr std::array<std::string_view, 3> kIntroLines{"String_ftue_intro_1", "String_ftue_intro_2",
                                                      "String_ftue_intro_3"};

}  // namespace

void FTUEManager::IntroAnimationComplete() {
    if (StepOf(FtueType::ShowMap) == FTUE_Step::showMap)
        MoveTo(FtueType::ShowMap, FTUE_Step::startFTUEMission, "map_intro_complete");
    GameLoadingManager::instance()->ApplyPlayFrameRate();
    MapManager::instance()->DisableBlockEnableControls();
    MapManager::instance()->EnableControls();
}

void FTUEManager::StartFtueMission() {
    MoveTo(FtueType::ShowMap, FTUE_Step::endShowMapTutorial);
    LevelManager::instance()->StartMission(MissionId::FTUE);
}

void FTUEManager::AdvanceShowMap() {
    const FTUE_Step step = StepOf(FtueType::ShowMap);
    if (step == FTUE_Step::endShowMapTutorial) return;
    if (MissionManager::FindMission(MissionId::FTUE)->StartedAtLeastOnce()) {
        MoveTo(FtueType::ShowMap, FTUE_Step::endShowMapTutorial);
    } else if (step == FTUE_Step::startFTUEMission && MapIsClear()) {
        FTUEui::KeepInSight(PlateOf(MissionId::FTUE));
    }
}

FtueCue FTUEManager::ShowMapCue() const {
    const FTUE_Step step = StepOf(FtueType::ShowMap);
    if (step == FTUE_Step::endShowMapTutorial) return {};
    if (introLinesRead < std::ssize(kIntroLines)) {
        // A popup this early asks something, such as which of two saves goes on.
        if (AnyPopupIsOpen()) return {};
        return FtueCue::Say(kIntroLines[introLinesRead], StorytellerAnchor::Lower, &FTUEManager::NextIntroLine);
    }
    if (step == FTUE_Step::showMap) return {};
    // No mask, so that a returning player can reach the settings for their language and their cloud save.
    return FtueCue::Suggest(PlateOf(MissionId::FTUE), "String_ftue_first_mission").At(StorytellerAnchor::Lower);
}
