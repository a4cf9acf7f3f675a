#pragma once

#include "state/save/ContentSave.h"
#include "state/save/GameStateManager.h"

namespace SaveSections {

// The section of a manager of scheduled content.
template <class Manager>
void SaveContent(GameStateManager& state, const ContentSaveMaps& maps, std::string_view key) {
    if (Manager::exists()) Manager::instance()->RefreshSaveData();
    state.SaveObject(PackContentSaves(maps), key);
}

}  // namespace SaveSections
