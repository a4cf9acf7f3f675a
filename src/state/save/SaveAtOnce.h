#pragma once

#include "state/save/GameStateManager.h"

// For a change that something outside the game already knows of, and that a crash therefore must not undo.
inline void SaveAtOnce() {
    GameStateManager::Instance()->RequestSave();
    GameStateManager::Instance()->ForceSaveSynchronously();
}
