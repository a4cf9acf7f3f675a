#pragma once

class Mission;

// As a run begins: remembers when its daily mission, tower or raid will be over. Its squad wins nothing alone after
// that, however late the game hears of the end.
void NoteEventEnd(Mission& mission);
// Credits its squad with the waves won so far in the player's absence.
void CreditAbsence(Mission& mission);
