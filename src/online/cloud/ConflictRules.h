#pragma once

#include "online/cloud/AccountConflictInfo.h"

// What a save has gone on from. It tells whether the cloud's holds anything that this one lacks, on whichever device
// either was made, and whatever their clocks said.
struct SaveLineage {
    FIELDS(id, user, supersedes, playedWhenShared, leftElsewhere)

    std::string id;
    // The hosted user whose cloud the next two speak of.
    std::string user;
    // The ids of those that the cloud may hold and this one can take the place of.
    List<std::string> supersedes;
    // The seconds played when the cloud last held all of this game. What came since is lost if another save goes on.
    // Empty if it never did.
    std::string playedWhenShared;
    // The ids of those that the clouds of earlier users may hold.
    List<std::string> leftElsewhere;
};

// Which of two saves goes on when a player signs in.
namespace ConflictRules {

ENUM(Outcome, LogOut, AskPlayer, UseCloud, KeepLocal);

// Leaves its reasons as breadcrumbs.
Outcome Decide(const AccountConflictInfo& local, const AccountConflictInfo& cloud, const SaveLineage& lineage);

}  // namespace ConflictRules
