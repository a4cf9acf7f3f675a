#pragma once

// For a change that something outside the game already knows of, and that a crash therefore must not undo. It also goes
// to the cloud at once. First, whoever still owes the player something pays it (GlobalCallbacks::OnDebtsDue).
void SaveAtOnce(bool gameEnds = false);
