/*
 * Stores the tournament's serialized save and the tutorialChangeName flag in the game state;
 * saving asks CruxManager for the data, while loading leaves the result in GameLoadingManager.
 */
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxSaveObject.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {

void SaveCrux(GameStateManager& state) {
    const std::optional<std::string> json = CruxManager::instance()->SerializeSave();
    // With nothing to serialize, a null value goes under the key instead of the key being skipped.
    state.SaveObject(json ? Value(*json) : Value(), "crux");
    state.SaveObject(GameLoadingManager::instance()->tutorialChangeName, "tutorialChangeName");
}

void LoadCrux(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    const std::string json = state.LoadObject("crux", "");
    const auto save = json.empty() ? nullptr : Crux::CruxSaveObject::FromJson(json);
    // A save that parses but carries tournament id 0 counts as no tournament.
    profile.cruxSave = save && save->TournamentId() != 0 ? save : nullptr;
    profile.tutorialChangeName = state.LoadObject("tutorialChangeName", false);
}

}  // namespace SaveSections
