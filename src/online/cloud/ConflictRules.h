#pragma once

#include "online/cloud/AccountConflictInfo.h"

// Which of two saves goes on when a player signs in.
namespace ConflictRules {

ENUM(Outcome, LogOut, AskPlayer, UseCloud, KeepLocal);

// Leaves its reasons as breadcrumbs.
Outcome Decide(const AccountConflictInfo& local, const AccountConflictInfo& cloud);

}  // namespace ConflictRules
