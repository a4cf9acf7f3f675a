/*
 * Finds and ranks guilds by reading the whole guild and member tables through the store on each
 * call. A leaderboard is built in steps: the members' powers are summed by guild, the sums become
 * a sorted and numbered ranking, and one page is cut from it together with the viewer's own entry.
 * The ranking and paging steps take scores of any origin, so a contest's board goes through the
 * same code.
 */
#include "standin/server/guilds/GuildBoards.h"

#include "engine/base/Strings.h"
#include "engine/text/Utf8.h"
#include "guilds/model/GuildLimits.h"

namespace {

constexpr int kGuildsOnAPage = 50;
constexpr size_t kMostGuildsFound = 20;

// Takes the smaller size because a plain resize to 20 would pad a shorter list with blank guilds.
List<GuildInfo> FirstFound(List<GuildInfo> guilds) {
    guilds.resize(std::min(guilds.size(), kMostGuildsFound));
    return guilds;
}

}  // namespace

// With no underscore, find gives npos and substr takes the whole text, so "en" matches "en_GB".
bool IsSameLanguage(std::string_view a, std::string_view b) {
    return a.substr(0, a.find('_')) == b.substr(0, b.find('_'));
}

List<GuildInfo> GuildBoards::Search(std::string_view query) {
    const std::string wanted = Utf8::ToLower(Utf8::Trim(query));
    List<GuildInfo> guilds = store.AllGuilds();
    guilds.RemoveIf([&](const GuildInfo& guild) { return !Strings::Contains(Utf8::ToLower(guild.name), wanted); });
    // The closest match first, so that a whole name is always found.
    guilds.Sort([](const GuildInfo& a, const GuildInfo& b) { return a.name.size() < b.name.size(); });
    return FirstFound(std::move(guilds));
}

List<GuildInfo> GuildBoards::Recommend(const GuildActor& player, std::string_view language) {
    OrderedSet<std::string> withRealPlayers;
    for (const GuildSeat& seat : store.AllMembers()) {
        if (!seat.IsSimulated()) withRealPlayers.Add(std::to_string(seat.guild_id));
    }
    const int64_t power = store.CardOf(player.playerId, player.now).power;
    // Tuples compare from left to right: a guild with a real player but another language, (true,
    // false, true), goes before a simulated one that fits otherwise, (false, true, true).
    const auto fit = [&](const GuildInfo& guild) {
        return std::tuple(withRealPlayers.Contains(guild.id), IsSameLanguage(guild.language, language),
                          guild.power_level_requirement <= power);
    };
    List<GuildInfo> guilds = store.AllGuilds();
    // Full guilds go before the cut, or they would use up some of the 20 places.
    guilds.RemoveIf([](const GuildInfo& guild) { return guild.members_count >= GuildLimits::kMembers; });
    guilds.Sort([&](const GuildInfo& a, const GuildInfo& b) { return fit(a) > fit(b); });
    return FirstFound(std::move(guilds));
}

GuildLeaderboardResponse GuildBoards::TopByPower(const GuildActor& viewer, std::string_view language) {
    const GuildLeaderboardPage first = PageByPower(viewer, language, "");
    GuildLeaderboardResponse board;
    for (const GuildLeaderboardEntryV2& entry : first.page) board.top.push_back({entry.guild, entry.rank, entry.score});
    if (first.me) board.me = {first.me->guild, first.me->rank, first.me->score};
    return board;
}

GuildLeaderboardPage GuildBoards::PageByPower(const GuildActor& viewer, std::string_view language,
                                              std::string_view cursor) {
    return PageOf(Rank(Powers(viewer.now), language), viewer, cursor);
}

GuildBoards::Scores GuildBoards::Powers(DateTime now) {
    Scores powers;
    for (const GuildSeat& seat : store.AllMembers()) powers[seat.guild_id] += store.CardOf(seat.player_id, now).power;
    return powers;
}

GuildBoards::Ranking GuildBoards::Rank(const Scores& scores, std::string_view language) {
    Ranking ranking;
    for (const GuildInfo& guild : store.AllGuilds()) {
        const int64_t* score = scores.Find(GuildStore::ParseId(guild.id));
        // A guild without an entry is left out, while one with a score of 0 is ranked.
        if (score && (language.empty() || IsSameLanguage(guild.language, language)))
            ranking.push_back({guild, 0, *score});
    }
    ranking.Sort([](const auto& a, const auto& b) { return a.score > b.score; });
    // Numbered after the language filter, so a local board starts at 1 too. Equal scores still get
    // different ranks.
    for (int i = 0; i < ranking.count(); ++i) ranking[i].rank = i + 1;
    return ranking;
}

// A cursor is a page's number. The board may have shrunk since it was given out.
GuildLeaderboardPage GuildBoards::PageOf(const Ranking& ranking, const GuildActor& viewer, std::string_view cursor) {
    const auto asked = cursor.empty() ? 1 : Strings::TryParse<int>(cursor);
    if (!asked) throw ApiRefusal(400, ApiRefusal::kBadRequest, "that is not a cursor");
    // Rounds up: 101 guilds make 150 / 50 = 3 pages. An empty board counts as one page, which also
    // keeps the upper bound of the clamp from falling below the lower.
    const int pages = std::max((ranking.count() + kGuildsOnAPage - 1) / kGuildsOnAPage, 1);
    const int number = std::clamp(*asked, 1, pages);

    GuildLeaderboardPage result;
    result.meta = {.next_page = number < pages ? std::to_string(number + 1) : "",
                   .prev_page = number > 1 ? std::to_string(number - 1) : "",
                   .current_page = number,
                   .pages = pages};
    const auto seat = store.SeatOf(viewer.playerId);
    for (const GuildLeaderboardEntryV2& entry : ranking) {
        // Ranks 1 to 50 give 0 and belong to page 1; rank 51 gives 1 and belongs to page 2.
        if ((entry.rank - 1) / kGuildsOnAPage == number - 1) result.page.push_back(entry);
        // The loop runs over the whole ranking, so the viewer's guild is found whichever page was
        // asked for.
        if (seat && GuildStore::ParseId(entry.guild.id) == seat->guild_id) result.me = entry;
    }
    return result;
}
