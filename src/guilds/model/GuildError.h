#pragma once

#include <optional>

#include "online/transport/GvOnlineError.h"

// How a guild call ended. From 5001 to 5301 the numbers are the server's. The blocking popup takes the same ones, and
// has no text for a few.
ENUM(GuildError, NullError = -1, UnkownError = 0, GuildManagerNotInitialized = 5, TaskExitedIncorrectly = 10,
     MaximumRetryAttemptsReached = 15, AlreadyRunning = 20, GuildNameTaken = 5001, JoinLimitReached = 5002,
     GuildNotFound = 5003, GuildIsFull = 5004, ActionNotAllowedOnGuild = 5005, MembershipRequestNotFound = 5008,
     PlayerNotPartOfGuild = 5009, PlayerAlreadyInAGuild = 5010, InactiveGuild = 5012,
     NoCurrentActiveGuildDonation = 5201, InstanceNotActive = 5202, IndexOutOfRange = 5204,
     TooManyDonationsForTask = 5205, RewardAlreadyClaimed = 5206, DonationStateLocked = 5207, RewardNotReached = 5208,
     ContestNotFound = 5300, NoActiveContest = 5301, DonationStateNotRetrieved = 8000, NotSaved = 8001, NoError = 9000);

// Any call passes on whichever number the server gave, so they all share one enumeration.
using BasicError = GuildError;
using CreateGuildError = GuildError;
using EditGuildError = GuildError;
using JoinGuildError = GuildError;
using LeaveGuildError = GuildError;
using ModifyGuildApplicationError = GuildError;
using ModifyMemberStatusError = GuildError;
using DonationError = GuildError;
using ContestLeaderboardError = GuildError;

namespace ErrorHelper {

// Never NoError.
GuildError GetError(const std::optional<GvOnlineError>& onlineError);

}  // namespace ErrorHelper
