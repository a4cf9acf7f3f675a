#pragma once

#include "engine/routines/Task.h"

// Nobody outside the game, be it the server, the store or an ad network, may hear that something was received or paid
// for before a save holds it. Otherwise a crash, or a full disk, would undo it here alone. What can be told later waits
// in GameStateManager::TellOnceSaved.

// For a change that something outside the game already knows of. It also goes to the cloud at once. First, whoever
// still owes the player something pays it (GlobalCallbacks::OnDebtsDue). Whether a save now holds everything.
bool SaveAtOnce(bool gameEnds = false);

// The same for something that the player asked for. When it answers false, the player knows why.
bool SaveOrExplain(bool gameEnds = false);

// Before a step that can't be taken back, such as a payment. When it answers false, that step must not be taken, and
// the player knows why: no save can be written, or the cloud's may still take the place of this one.
bool SaveBeforehand();

// The same before a reward is asked for that the server gives only once. A signed-in player's next launch may be on
// another device, and from an older save it would find the reward claimed, and nowhere. So the cloud must have the
// save, too, for which the player waits for up to 10 seconds.
Task<bool> BackUpBeforehand();
