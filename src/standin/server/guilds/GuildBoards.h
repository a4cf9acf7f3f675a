#pragma once

#include "guilds/model/LeaderboardRecords.h"
#include "standin/server/guilds/GuildStore.h"

// Finding guilds, and ranking them by the power of their members. A language counts without its country, and an empty
// one stands for all.
class GuildBoards {
public:
    using Ranking = List<GuildLeaderboardEntryV2>;
    // By guild id.
    using Scores = OrderedMap<int64_t, int64_t>;

    explicit GuildBoards(GuildStore& store) : store(store) {}

    List<GuildInfo> Search(std::string_view query);
    // Guilds with room, and first those that speak the player's language and that the player is strong enough for.
    List<GuildInfo> Recommend(const GuildActor& player, std::string_view language);

    GuildLeaderboardResponse TopByPower(const GuildActor& viewer, std::string_view language);
    GuildLeaderboardPage PageByPower(const GuildActor& viewer, std::string_view language, std::string_view cursor);

    // The guilds that have a score, the highest first and of two equal ones the older.
    Ranking Rank(const Scores& scores, std::string_view language = "");
    GuildLeaderboardPage PageOf(const Ranking& ranking, const GuildActor& viewer, std::string_view cursor);

private:
    Scores Powers(DateTime now);

    GuildStore& store;
};

// Whether two locales, like en_US and en_GB, are of one language.
bool IsSameLanguage(std::string_view a, std::string_view b);
