#include "standin/server/guilds/DonationRules.h"

namespace {

constexpr int kDaysOnTheRecentBoard = 7;

int64_t CostAfter(int timesDonated, const Donations::DonationTask& task) {
    return int64_t{task.value} * (timesDonated + 1);
}

template <class Indexed>
const Indexed& RequireIndex(const List<Indexed>& items, int index) {
    if (const Indexed* item = Donations::WithIndex(items, index)) return *item;
    throw GuildRefusal(GuildError::IndexOutOfRange);
}

}  // namespace

DonationRules::DonationRules(ServerWorld& world, GuildStore& store, GuildRooms& rooms, ContestRules& contests)
    : world(world), store(store), rooms(rooms), contests(contests) {
    FromValue(world.content.Records(ContentKeysEnum::GuildDonations), contents);
    world.database.Migrate("guild_donations", {R"(
        CREATE TABLE donations (instance_id INTEGER NOT NULL, guild_id INTEGER NOT NULL, player_id TEXT NOT NULL,
                                task_index INTEGER NOT NULL, xp INTEGER NOT NULL, at INTEGER NOT NULL);
        CREATE INDEX donations_by_guild ON donations (guild_id, instance_id);
        CREATE INDEX donations_by_player ON donations (player_id, instance_id, task_index);
        CREATE TABLE donation_claims (player_id TEXT, instance_id INTEGER, reward_index INTEGER,
                                      PRIMARY KEY (player_id, instance_id, reward_index)))"});
}

std::optional<DonationRules::Run> DonationRules::RunAt(DateTime time) const {
    for (const ScheduleInstance& instance : world.schedule.ActiveRuns(ScheduleType::GuildDonation, time)) {
        const auto content = std::ranges::find(contents, instance.item_id, &Donations::DonationsServerModel::id);
        if (content != contents.end()) return Run{instance, &*content};
    }
    return std::nullopt;
}

List<DonationRules::Run> DonationRules::RunsBetween(DateTime from, DateTime until) const {
    List<Run> runs;
    for (DateTime time = from; time <= until;) {
        const auto run = RunAt(time);
        if (run) runs.push_back(*run);
        time = run ? run->instance.end_at : time.AddHours(1);
    }
    return runs;
}

DonationRules::Run DonationRules::RequireRun(DateTime now, std::optional<int> instanceId) const {
    const auto run = RunAt(now);
    if (!run) throw GuildRefusal(GuildError::NoCurrentActiveGuildDonation);
    if (instanceId && *instanceId != run->instance.id) throw GuildRefusal(GuildError::InstanceNotActive);
    return *run;
}

Donations::DonationStateResponse DonationRules::StateOf(const GuildActor& member) {
    const int64_t guildId = store.RequireSeat(member.playerId).guild_id;
    const Run run = RequireRun(member.now);
    Donations::DonationStateResponse state;
    state.guild_donation_id = run.content->id;
    state.guild_donation_instance_id = static_cast<int>(run.instance.id);
    state.earned_xp = EarnedXp(guildId, run);
    state.ends_at = run.instance.end_at;
    for (const Donations::DonationReward& reward : run.content->rewards)
        state.rewards.push_back(
            {reward.index, state.earned_xp >= reward.points_needed, HasClaimed(member.playerId, run, reward)});
    for (const Donations::DonationTask& task : run.content->tasks) {
        const int times = TimesDonated(member.playerId, run, task);
        state.tasks.push_back({task.index, times, CostAfter(times, task)});
    }
    state.leaderboard = BoardSince(guildId, run.instance.start_at);
    state.recent_leaderboard = BoardSince(guildId, member.now.AddDays(-kDaysOnTheRecentBoard));
    state.all_time_leaderboard = BoardSince(guildId, DateTime::UnixEpoch());
    return state;
}

void DonationRules::Donate(const GuildActor& member, const Donations::DonateRequest& request) {
    const GuildSeat seat = store.RequireSeat(member.playerId);
    const Run run = RequireRun(member.now, request.instance_id);
    const Donations::DonationTask& task = RequireIndex(run.content->tasks, request.task_index);
    const auto cost = CostFor(member.playerId, run, task);
    if (!cost) throw GuildRefusal(GuildError::TooManyDonationsForTask);
    if (request.donation_amount != *cost)
        throw ApiRefusal(400, ApiRefusal::kBadRequest, "the amount is not the present cost");

    world.database.Run(
        "INSERT INTO donations VALUES (?, ?, ?, ?, ?, ?)",
        {run.instance.id, seat.guild_id, member.playerId, task.index, task.xp_points, member.now.ToUnixSeconds()});
    contests.AddPoints(ContestType::Donation, seat, task.xp_points, member.now);
    PlayerDonatedChatMessage message;
    message.player_id = member.playerId;
    message.member_id = std::to_string(seat.id);
    message.name = store.CardOf(member.playerId, member.now).name;
    message.task_index = task.index;
    message.amount = static_cast<int>(request.donation_amount);
    rooms.Announce(seat.guild_id, GvOnline::ChatMessage::Type::PlayerDonated, message, member.now);
}

void DonationRules::Claim(const GuildActor& member, const Donations::ClaimRewardRequest& request) {
    const int64_t guildId = store.RequireSeat(member.playerId).guild_id;
    const Run run = RequireRun(member.now, request.instance_id);
    const Donations::DonationReward& reward = RequireIndex(run.content->rewards, request.reward_index);
    if (HasClaimed(member.playerId, run, reward)) throw GuildRefusal(GuildError::RewardAlreadyClaimed);
    if (EarnedXp(guildId, run) < reward.points_needed) throw GuildRefusal(GuildError::RewardNotReached);
    world.database.Run("INSERT INTO donation_claims VALUES (?, ?, ?)",
                       {member.playerId, run.instance.id, reward.index});
}

std::optional<int64_t> DonationRules::CostFor(const std::string& playerId, const Run& run,
                                              const Donations::DonationTask& task) {
    const int times = TimesDonated(playerId, run, task);
    return times < task.max_donations ? std::optional(CostAfter(times, task)) : std::nullopt;
}

int DonationRules::TimesDonated(const std::string& playerId, const Run& run, const Donations::DonationTask& task) {
    return world.database
        .First("SELECT COUNT(*) AS times FROM donations WHERE player_id = ? AND instance_id = ? AND task_index = ?",
               {playerId, run.instance.id, task.index})["times"]
        .AsInt();
}

int DonationRules::EarnedXp(int64_t guildId, const Run& run) {
    return world.database
        .First("SELECT SUM(xp) AS xp FROM donations WHERE guild_id = ? AND instance_id = ?", {guildId, run.instance.id})
        .Get("xp", 0);
}

bool DonationRules::HasClaimed(const std::string& playerId, const Run& run, const Donations::DonationReward& reward) {
    return !world.database
                .First("SELECT 1 FROM donation_claims WHERE player_id = ? AND instance_id = ? AND reward_index = ?",
                       {playerId, run.instance.id, reward.index})
                .IsNull();
}

// Of the present members.
List<Donations::LeaderboardEntry> DonationRules::BoardSince(int64_t guildId, DateTime since) {
    return FromValue<List<Donations::LeaderboardEntry>>(Value::Array(world.database.Run(
        "SELECT id AS member_id, player_id, SUM(xp) AS score, ROW_NUMBER() OVER (ORDER BY SUM(xp) DESC, id) AS rank "
        "FROM donations JOIN guild_members USING (guild_id, player_id) WHERE guild_id = ? AND donations.at >= ? "
        "GROUP BY id ORDER BY score DESC, id",
        {guildId, since.ToUnixSeconds()})));
}
