/*
 * Works out which donations simulated members make during a contest run, and either carries them
 * out or only adds up their experience. Both ways start from the same seeded list of gifts, and a
 * table remembers for each guild up to when its gifts were carried out. Play makes the gifts after
 * that mark and then moves it, while AddUnplayed counts only what lies beyond it, so that no gift
 * is scored twice.
 */
#include "standin/server/guilds/SimulatedDonors.h"

namespace {

// Longer than a contest and than the recent board.
constexpr int kMostDaysOfDonationsPlayed = 8;
// A member's gifts all fall on one of these moments, so they come in bunches.
constexpr int kVisitsInARun = 3;
// The share of the possible donations that a guild's keenest member makes.
constexpr float kLeastZeal = 0.35f, kMostZeal = 1;
// With a zeal of 0.5, a member's share lies between 0.075 and 0.5.
constexpr float kIdlestShareOfZeal = 0.15f;

}  // namespace

SimulatedDonors::SimulatedDonors(Database& database, GuildStore& store, DonationRules& donations)
    : database(database), store(store), donations(donations) {
    database.Migrate("simulated_donors",
                     {"CREATE TABLE donors_played (guild_id INTEGER PRIMARY KEY, until INTEGER NOT NULL)"});
}

List<SimulatedDonors::Gift> SimulatedDonors::GiftsOf(const GuildSeat& member, const DonationRules::Run& run,
                                                     DateTime after, DateTime until) {
    if (!member.IsSimulated()) return {};
    const float zeal = CatchUp::Seeded("guild zeal", member.guild_id).Range(kLeastZeal, kMostZeal);
    // The seed is the player and the run, never the window asked for, so each call finds the same
    // gifts again. Changing the order or number of the draws below changes the gifts of runs that
    // are already partly played.
    RandomGenerator random = CatchUp::Seeded("donor " + member.player_id, run.instance.id);
    const float share = zeal * random.Range(kIdlestShareOfZeal, 1.0f);
    const int length = static_cast<int>((run.instance.end_at - run.instance.start_at).totalSeconds());
    std::array<DateTime, kVisitsInARun> visits;
    for (DateTime& visit : visits) visit = run.instance.start_at.AddSeconds(random.Range(1, length));

    List<Gift> gifts;
    for (const Donations::DonationTask& task : run.content->tasks) {
        for (int i = 0; i < task.max_donations; ++i) {
            const DateTime time = visits[random.Range(0, kVisitsInARun)];
            // The draw stands first so that it is made even for a gift outside the window;
            // otherwise the window would shift all later draws. The window excludes its start and
            // includes its end, so windows that follow each other neither skip nor repeat a gift.
            // Nothing is given before the member joined.
            if (random.Value() < share && time > std::max(after, member.since()) && time <= until)
                gifts.push_back({time, member.player_id, &task});
        }
    }
    return gifts;
}

void SimulatedDonors::Play(int64_t guildId, DateTime until) {
    // A guild that was never played has its mark at the Unix epoch, so only the last eight days
    // are played for it.
    const DateTime after = std::max(PlayedUntil(guildId), until.AddDays(-kMostDaysOfDonationsPlayed));
    if (after >= until) return;
    const List<GuildSeat> members = store.Members(guildId);
    for (const DonationRules::Run& run : donations.RunsBetween(after, until)) {
        List<Gift> gifts;
        for (const GuildSeat& member : members) gifts.Append(GiftsOf(member, run, after, until));
        // The gifts were gathered member by member; sorting lets the donations of the whole guild
        // happen in order of time.
        gifts.Sort([](const Gift& a, const Gift& b) { return a.time < b.time; });
        for (const Gift& gift : gifts) {
            const auto cost = donations.CostFor(gift.playerId, run, *gift.task);
            if (!cost) continue;
            const Donations::DonateRequest request{.instance_id = static_cast<int>(run.instance.id),
                                                   .task_index = gift.task->index,
                                                   .donation_amount = *cost};
            CatchUp::TakeTurn([&] { donations.Donate({gift.playerId, gift.time}, request); });
        }
    }
    // The next call starts from here. The guild id is the primary key, so the old mark is
    // replaced.
    database.Run("INSERT OR REPLACE INTO donors_played VALUES (?, ?)", {guildId, until.ToUnixSeconds()});
}

void SimulatedDonors::AddUnplayed(GuildBoards::Scores& scores, DateTime from, DateTime until) {
    const List<DonationRules::Run> runs = donations.RunsBetween(from, until);
    OrderedMap<int64_t, DateTime> played;
    for (const GuildSeat& member : store.AllMembers()) {
        // The mark is looked up once for each guild. If the window starts on day 1 and the guild
        // was played until day 3, only gifts after day 3 are added.
        if (!played.Contains(member.guild_id)) played[member.guild_id] = std::max(PlayedUntil(member.guild_id), from);
        for (const DonationRules::Run& run : runs) {
            for (const Gift& gift : GiftsOf(member, run, played[member.guild_id], until))
                scores[member.guild_id] += gift.task->xp_points;
        }
    }
}

DateTime SimulatedDonors::PlayedUntil(int64_t guildId) {
    return DateTime::FromUnixSeconds(
        database.First("SELECT until FROM donors_played WHERE guild_id = ?", {guildId}).Get("until", int64_t{0}));
}
