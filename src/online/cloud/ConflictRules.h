#pragma once

#include "online/cloud/AccountConflictInfo.h"

// The last save that both this game and the player's cloud held. What was played since, here or on another device, is
// lost if the other goes on. The texts are those of its AccountConflictInfo, and empty when there was none.
struct SharedSave {
    FIELDS(saveTs, timePlayed)

    std::string saveTs, timePlayed;
};

// Which of two saves goes on when a player signs in.
namespace ConflictRules {

ENUM(Outcome, LogOut, AskPlayer, UseCloud, KeepLocal);

// Leaves its reasons as breadcrumbs.
Outcome Decide(const AccountConflictInfo& local, const AccountConflictInfo& cloud, const SharedSave& shared);

}  // namespace ConflictRules
