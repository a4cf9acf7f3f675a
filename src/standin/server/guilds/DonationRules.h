#pragma once

#include "guilds/model/DonationRecords.h"
#include "standin/server/guilds/ContestRules.h"
#include "standin/server/guilds/GuildRooms.h"

// Donation runs. The experience belongs to the guild that it was given to; what a player has donated and claimed in a
// run stays with the player, so changing guild renews nothing. The nth donation to a task costs n times its value.
class DonationRules {
public:
    struct Run {
        ScheduleInstance instance;
        const Donations::DonationsServerModel* content;
    };

    DonationRules(ServerWorld& world, GuildStore& store, GuildRooms& rooms, ContestRules& contests);

    // The runs that are on at some time from the one to the other.
    List<Run> RunsBetween(DateTime from, DateTime until) const;
    // Nothing at the limit.
    std::optional<int64_t> CostFor(const std::string& playerId, const Run& run, const Donations::DonationTask& task);

    Donations::DonationStateResponse StateOf(const GuildActor& member);
    void Donate(const GuildActor& member, const Donations::DonateRequest& request);
    void Claim(const GuildActor& member, const Donations::ClaimRewardRequest& request);

private:
    std::optional<Run> RunAt(DateTime time) const;
    Run RequireRun(DateTime now, std::optional<int> instanceId = {}) const;
    int TimesDonated(const std::string& playerId, const Run& run, const Donations::DonationTask& task);
    int EarnedXp(int64_t guildId, const Run& run);
    bool HasClaimed(const std::string& playerId, const Run& run, const Donations::DonationReward& reward);
    List<Donations::LeaderboardEntry> BoardSince(int64_t guildId, DateTime since);

    ServerWorld& world;
    GuildStore& store;
    GuildRooms& rooms;
    ContestRules& contests;
    List<Donations::DonationsServerModel> contents;
};
