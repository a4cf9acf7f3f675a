#include "standin/server/guilds/ContestRules.h"

#include "engine/codec/Records.h"

namespace {

GvOnline::NewsItem PrizeLetter(const GuildContestServerModel& contest, const GuildLeaderboardEntryV2& result) {
    const I18nString& name = contest.name.strings;
    GvOnline::NewsItem letter;
    letter.i18n.en_US = {fmt::format("{}: rank {}", name.en_US, result.rank),
                         fmt::format("The contest is over, and your guild has finished at rank {}. Points: {}. "
                                     "Thank you for doing your bit. Here is your share.",
                                     result.rank, result.score)};
    letter.i18n.ru_RU = {fmt::format("{}: место {}", name.ru_RU, result.rank),
                         fmt::format("Состязание окончено, ваша гильдия заняла {}-е место. Очки: {}. "
                                     "Спасибо за ваш вклад. Вот ваша доля.",
                                     result.rank, result.score)};
    for (const GuildContestReward& prize : contest.rewards) {
        if (result.rank < prize.tier_start || result.rank > prize.tier_end) continue;
        letter.action_definition.rewards.push_back(
            {prize.reward_type, prize.reward_tag1, static_cast<int>(prize.value)});
    }
    return letter;
}

}  // namespace

ContestRules::ContestRules(ServerWorld& world, GuildStore& store) : world(world), store(store) {
    for (auto& contest :
         FromValue<List<GuildContestServerModel>>(world.content.Records(ContentKeysEnum::GuildContests)))
        contests.Add(contest.id, contest);
    world.database.Migrate("guild_contests", {R"(
        CREATE TABLE contest_points (instance_id INTEGER, guild_id INTEGER, player_id TEXT, points INTEGER NOT NULL,
                                     PRIMARY KEY (instance_id, guild_id, player_id));
        CREATE TABLE unpaid_contests (instance_id INTEGER PRIMARY KEY, ends_at INTEGER NOT NULL))"});
}

void ContestRules::AddPoints(ContestType type, const GuildSeat& member, int64_t points, DateTime time) {
    for (const ScheduleInstance& run : world.schedule.ActiveRuns(ScheduleType::GuildContest, time)) {
        if (!contests.Contains(run.item_id) || TypeOf(run) != type) continue;
        world.database.Run(
            "INSERT INTO contest_points VALUES (?1, ?2, ?3, ?4) ON CONFLICT DO UPDATE SET points = points + ?4",
            {run.id, member.guild_id, member.player_id, points});
        if (!member.IsSimulated())
            world.database.Run("INSERT OR IGNORE INTO unpaid_contests VALUES (?, ?)",
                               {run.id, run.end_at.ToUnixSeconds()});
    }
}

GuildBoards::Scores ContestRules::ScoresOf(const ScheduleInstance& run) {
    GuildBoards::Scores scores;
    for (const Value& row : world.database.Run(
             "SELECT guild_id, SUM(points) AS score FROM contest_points WHERE instance_id = ? GROUP BY guild_id",
             {run.id}))
        scores[row["guild_id"].AsLong()] = row["score"].AsLong();
    return scores;
}

void ContestRules::AddUnplayedRaids(GuildBoards::Scores& scores, const ScheduleInstance& run, DateTime until) {
    // For each member and day. Most guilds are nearer the least.
    constexpr float kLeastPoints = 3, kMostPoints = 60;
    const double days = std::max((until - run.start_at).totalDays(), 0.0);
    for (const GuildInfo& guild : store.AllGuilds()) {
        const int64_t guildId = GuildStore::ParseId(guild.id);
        if (!std::ranges::all_of(store.Members(guildId), &GuildSeat::IsSimulated)) continue;
        const float zeal = CatchUp::Seeded("raid zeal " + guild.id, run.id).Value();
        scores[guildId] +=
            Math::FloorToInt(days * guild.members_count * std::lerp(kLeastPoints, kMostPoints, zeal * zeal));
    }
}

ScheduleInstance ContestRules::Run(int64_t instanceId, DateTime now) const {
    const auto run = world.schedule.FindRun(instanceId, now);
    if (!run || run->type != ScheduleType::GuildContest || !contests.Contains(run->item_id))
        throw GuildRefusal(GuildError::ContestNotFound);
    return *run;
}

ScheduleInstance ContestRules::CurrentRun(DateTime now) const {
    const List<ScheduleInstance> runs = world.schedule.ActiveRuns(ScheduleType::GuildContest, now);
    if (runs.empty()) throw GuildRefusal(GuildError::NoActiveContest);
    return Run(runs.front().id, now);
}

List<ScheduleInstance> ContestRules::TakeEnded(DateTime now) {
    List<ScheduleInstance> ended;
    for (const Value& row : world.database.Run(
             "SELECT instance_id FROM unpaid_contests WHERE ends_at <= ? ORDER BY ends_at", {now.ToUnixSeconds()})) {
        world.database.Run("DELETE FROM unpaid_contests WHERE instance_id = ?", {row["instance_id"]});
        // A later version of the game may have withdrawn the contest.
        const auto run = world.schedule.FindRun(row["instance_id"].AsLong(), now);
        if (run && contests.Contains(run->item_id)) ended.push_back(*run);
    }
    return ended;
}

List<GuildSeat> ContestRules::EntrantsOf(const ScheduleInstance& run) {
    List<GuildSeat> entrants;
    for (const Value& row :
         world.database.Run("SELECT guild_id, player_id FROM contest_points WHERE instance_id = ?", {run.id})) {
        const auto seat = store.SeatOf(row["player_id"].AsString());
        if (seat && !seat->IsSimulated() && seat->guild_id == row["guild_id"].AsLong()) entrants.push_back(*seat);
    }
    return entrants;
}

void ContestRules::SendPrizes(const ScheduleInstance& run, const GuildBoards::Ranking& ranking) {
    for (const GuildSeat& entrant : EntrantsOf(run)) {
        const int place = ranking.FindIndex(
            [&](const auto& entry) { return GuildStore::ParseId(entry.guild.id) == entrant.guild_id; });
        const GvOnline::NewsItem letter = PrizeLetter(contests.At(run.item_id), ranking[place]);
        if (!letter.action_definition.rewards.empty())
            world.news.Send(entrant.player_id, fmt::format("guild contest/{}", run.id), letter, run.end_at);
    }
}
