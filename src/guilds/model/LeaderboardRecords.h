#pragma once

#include "guilds/model/GuildRecords.h"

// The boards that rank guilds: whole ones, and paged ones for power and for contests.

struct GuildLeaderboardEntry {
    FIELDS(guild, rank, power)

    GuildInfo guild;
    int rank = 0;
    int64_t power = 0;
};

struct GuildLeaderboardResponse : GvOnlineResultCommon {
    FIELDS(top, me)

    List<GuildLeaderboardEntry> top;
    // The player's own guild.
    std::optional<GuildLeaderboardEntry> me;
};

using GetGlobalGuildLeaderboardsRequest = GvOnlineRequestCommon;

struct GetLocalGuildLeaderboardsRequest : GvOnlineRequestCommon {
    FIELDS(language)

    std::string language;
};

struct GuildLeaderboardEntryV2 {
    FIELDS(guild, rank, score)

    GuildInfo guild;
    int rank = 0;
    int64_t score = 0;
};

struct GuildLeaderboardMeta {
    FIELDS(next_page, prev_page, version, current_page, pages)

    // Cursors, empty where there is no such page.
    std::string next_page, prev_page;
    std::string version;
    int current_page = 0, pages = 0;
};

struct GuildLeaderboardPage : GvOnlineResultCommon {
    FIELDS(page, me, meta)

    List<GuildLeaderboardEntryV2> page;
    std::optional<GuildLeaderboardEntryV2> me;
    GuildLeaderboardMeta meta;
};

struct GetPagedLeaderboardRequest : GvOnlineRequestCommon {
    FIELDS(cursor)

    // Empty for the first page.
    std::string cursor;
};

struct GetLocalLeaderboardPageRequest : GetPagedLeaderboardRequest {
    DERIVED_FIELDS(GetPagedLeaderboardRequest, language)

    std::string language;
};

struct ContestInfo {
    FIELDS(instance_id, contest_id)

    int instance_id = 0;
    std::string contest_id;
};

struct ContestLeaderboardPage : GuildLeaderboardPage {
    DERIVED_FIELDS(GuildLeaderboardPage, contest)

    ContestInfo contest;
};

struct GetContestLeaderboard : GetPagedLeaderboardRequest {
    DERIVED_FIELDS(GetPagedLeaderboardRequest, contest_instance_id)

    int64_t contest_instance_id = 0;
};
