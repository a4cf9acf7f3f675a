#pragma once

#include "standin/server/guilds/DonationRules.h"

// What simulated members donate. It follows from who they are and the run alone, so it can be played for a guild that
// a real player is in, and merely added up for all the others: both give the same score.
class SimulatedDonors {
public:
    SimulatedDonors(Database& database, GuildStore& store, DonationRules& donations);

    // Makes the donations that have become due.
    void Play(int64_t guildId, DateTime until);
    // Adds the experience of those in that window which have not been played.
    void AddUnplayed(GuildBoards::Scores& scores, DateTime from, DateTime until);

private:
    struct Gift {
        DateTime time;
        std::string playerId;
        const Donations::DonationTask* task;
    };

    static List<Gift> GiftsOf(const GuildSeat& member, const DonationRules::Run& run, DateTime after, DateTime until);
    DateTime PlayedUntil(int64_t guildId);

    Database& database;
    GuildStore& store;
    DonationRules& donations;
};
