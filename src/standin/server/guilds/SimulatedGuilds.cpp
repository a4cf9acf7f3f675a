/*
 * Founds the first guilds from the words and art in a JSON file, and plays what simulated players
 * do in a guild as time passes. Advance first settles the applications that are due, playing the
 * guild up to each of them, and then plays the remaining time. Time is played in steps taken from
 * the shared catch-up clock; in each, a member may talk and a recruit may ask to join. Donations
 * and the removal of expired applications follow once the steps are done. Changes to membership go
 * through GuildRules, so members are read again from the store after they may have changed.
 */
#include "standin/server/guilds/SimulatedGuilds.h"

#include "engine/base/Assets.h"
#include "guilds/model/GuildLimits.h"

namespace {

// Also the width of the window in which a newcomer is welcomed, so the two must stay equal.
constexpr int kSecondsInAGuildStep = 60;
// 2880 steps of a minute, which is two days.
constexpr int kMostGuildSteps = 2 * 24 * 60;
constexpr int kSecondsToAnswerAnApplication = 20;
constexpr int kStepsForALineOfTalk = 45;

// The chances are for one step.
constexpr float kChanceToRecruitWhileSmall = 0.5f, kChanceToRecruit = 1.0f / 120;
// Below this size a recruit is tried for in about every second step; from it on, about once in 120
// steps, or two hours.
constexpr int kSmallGuild = 5;
// Simulated players leave the last seats to real ones.
constexpr int kMostSeatsRecruited = GuildLimits::kMembers - 4;
// Matters where a real officer decides: recruits would otherwise pile up in a queue that nobody
// answers.
constexpr int kMostWaitingRecruits = 3;
constexpr int kCandidatesTried = 8;
// The players of the first guilds are numbered from 0, and recruits from here.
constexpr int kFirstRecruit = 10'000, kLastRecruit = 60'000;

constexpr int kFewestSeededMembers = 6;
constexpr int kSeededOfficers = 3;
constexpr int kFewestSeededDays = 10, kMostSeededDays = 200;
// These repeat down the list of names, so that any few guilds in a row offer a choice.
constexpr std::array kSeededRequirements{0, 0, 1000, 0, 2500, 0, 500, 5000, 0, 1500, 10000};
constexpr int kOneClosedGuildIn = 3, kOneFullGuildIn = 13;

// Begin and Live must use the same subject, or a new guild's clock would not be the one that its
// steps are taken from.
std::string SubjectOfGuild(int64_t guildId) {
    return fmt::format("guild/{}", guildId);
}

template <class T>
const T& PickFrom(const List<T>& items, RandomGenerator& random) {
    // The upper end of Range is exclusive. The list must not be empty, and the reference lives
    // only as long as the list.
    return items[random.Range(0, items.count())];
}

bool HasRealNewcomer(const List<GuildSeat>& members, DateTime stepTime) {
    return std::ranges::any_of(members, [&](const GuildSeat& seat) {
        // Someone who joined at 12:00:30 is new to the step of 12:01:00, 30 seconds later, but no
        // longer to that of 12:02:00, after 90. With steps a minute apart, one step welcomes them.
        const int64_t seconds = stepTime.ToUnixSeconds() - seat.at;
        return seconds > 0 && seconds <= kSecondsInAGuildStep && !seat.IsSimulated() && !seat.IsOfficer();
    });
}

// One step of every so many has a line. The lines come in turn, so that none is heard again before all the others.
const std::string* LineOfTalkAt(DateTime stepTime, int64_t guildId, const List<std::string>& lines) {
    // Steps are counted from the epoch, so the answer does not depend on when the guild is played.
    // Step 100 is position 10 of turn 2 and has a line only if the seeded position for that turn
    // is 10. With guild 3 and four lines it is line (2 + 3) % 4 = 1; adding the guild id keeps
    // neighbouring guilds from saying the same thing in the same turn.
    const int64_t step = stepTime.ToUnixSeconds() / kSecondsInAGuildStep;
    const int64_t turn = step / kStepsForALineOfTalk;
    const int due = CatchUp::Seeded("talk in " + SubjectOfGuild(guildId), turn).Range(0, kStepsForALineOfTalk);
    return step % kStepsForALineOfTalk == due ? &lines[static_cast<int>((turn + guildId) % lines.count())] : nullptr;
}

}  // namespace

SimulatedGuilds::SimulatedGuilds(ServerWorld& world, GuildStore& store, GuildRules& rules, GuildRooms& rooms,
                                 SimulatedDonors& donors)
    : world(world), store(store), rules(rules), rooms(rooms), donors(donors) {
    constexpr char kFile[] = "server/guilds.json";
    const Value file = ParseServerFile(kFile, Assets::Read(kFile));
    FromValue(file.At("words"), words);
    FromValue(file, art);
    world.database.Migrate("simulated_guilds", {"CREATE TABLE guilds_populated (id INTEGER PRIMARY KEY)"});
}

void SimulatedGuilds::Populate(DateTime now) {
    // A row comes back only when it was inserted, so every later call ends here.
    if (world.database.Run("INSERT OR IGNORE INTO guilds_populated VALUES (1) RETURNING id").empty()) return;
    for (const auto& [language, itsWords] : words) {
        // Runs on through all guilds of a language, so that no player is seated in two of them.
        int nextPlayer = 0;
        for (int number = 0; number < itsWords.names.count(); ++number) Found(language, number, nextPlayer, now);
    }
}

void SimulatedGuilds::Found(const std::string& language, int number, int& nextPlayer, DateTime now) {
    const Words& itsWords = words.At(language);
    RandomGenerator random = CatchUp::Seeded("first guilds " + language, number);
    // Numbers 2, 5 and 8 are closed, and 12 and 25 are full; number 38 is both.
    const bool closed = number % kOneClosedGuildIn == kOneClosedGuildIn - 1;
    const bool full = number % kOneFullGuildIn == kOneFullGuildIn - 1;
    const GuildParameters guild{.name = itsWords.names[number],
                                .description = itsWords.descriptions[number % itsWords.descriptions.count()],
                                .permission = closed ? GuildPermissionEnum::Closed : GuildPermissionEnum::Open,
                                .power_level_requirement = kSeededRequirements[number % kSeededRequirements.size()],
                                .frame = PickFrom(art.frames, random),
                                .pattern = "no_pattern",
                                .badge = PickFrom(art.badges, random),
                                .language = language};
    const int64_t guildId = rules.AddGuild(guild);
    // The added 1 makes kMostSeatsRecruited itself possible, since the upper end is exclusive.
    const int size = full ? GuildLimits::kMembers : random.Range(kFewestSeededMembers, kMostSeatsRecruited + 1);
    // Counts seats, not players: one who is too weak for the guild uses up a number but takes no
    // seat.
    for (int seated = 0; seated < size;) {
        const PlayerCard player = world.simulated.Get(language, nextPlayer++, now);
        if (player.power < guild.power_level_requirement) continue;
        // The leader is one of the kSeededOfficers, so two coleaders follow.
        const auto rank = seated == 0                ? MemberRankEnum::Leader
                          : seated < kSeededOfficers ? MemberRankEnum::Coleader
                                                     : MemberRankEnum::Member;
        rules.AddMember(guildId, {player.id, now.AddDays(-random.Range(kFewestSeededDays, kMostSeededDays))}, rank);
        ++seated;
    }
}

void SimulatedGuilds::Begin(int64_t guildId, DateTime now) {
    world.catchUp.Begin(SubjectOfGuild(guildId), now);
}

void SimulatedGuilds::Advance(int64_t guildId, DateTime until) {
    // Must come before Live: once the clock has been taken to the end, the steps before an answer
    // could no longer be played ahead of it.
    AnswerApplications(guildId, until);
    Live(guildId, until);
}

// At the time when each was due, however long ago that is.
void SimulatedGuilds::AnswerApplications(int64_t guildId, DateTime until) {
    // An application made at 12:00:00 is answered as of 12:00:20, even if the guild is next looked
    // at hours later.
    for (const GuildSeat& application : store.ApplicationsTo(guildId)) {
        const DateTime due = application.since().AddSeconds(kSecondsToAnswerAnApplication);
        // Read anew for each application, as the steps and answers before it may have changed the
        // members.
        const List<GuildSeat> members = store.Members(guildId);
        const GuildSeat* officer = GuildStore::SimulatedOfficerOf(members);
        // The oldest come first, so if one is not due yet, neither are those after it.
        if (due > until || !officer) return;
        Live(guildId, due);
        CatchUp::TakeTurn([&] { Answer(application, {officer->player_id, due}); });
    }
}

void SimulatedGuilds::Answer(const GuildSeat& application, const GuildActor& officer) {
    const List<GuildSeat> open = store.ApplicationsTo(application.guild_id);
    // The steps played since the list was read may have removed this application, for instance
    // because it expired.
    if (std::ranges::find(open, application.id, &GuildSeat::id) == open.end()) return;
    if (store.Info(application.guild_id).members_count < GuildLimits::kMembers)
        return rules.Accept(officer, application.id);
    rules.Reject(officer, application.id);
}

void SimulatedGuilds::Live(int64_t guildId, DateTime until) {
    const CatchUp::Pace pace{TimeSpan::FromSeconds(kSecondsInAGuildStep), kMostGuildSteps};
    List<CatchUp::Step> steps = world.catchUp.TakeDue(SubjectOfGuild(guildId), pace, until);
    // With no step due, donations and expired applications also wait for the next one.
    if (steps.empty()) return;
    // The guild's info is read once for all the steps; only the members are refreshed, by Recruit.
    Scene scene{guildId, store.Info(guildId), SimulatedPlayers::kEnglish, store.Members(guildId)};
    // A guild in any language but Russian gets English words and recruits.
    if (IsSameLanguage(scene.info.language, SimulatedPlayers::kRussian)) scene.language = SimulatedPlayers::kRussian;
    for (CatchUp::Step& step : steps) CatchUp::TakeTurn([&] { PlayStep(scene, step); });
    // Up to the last step, not to the time asked for, so that donations keep pace with the rest of
    // the guild's life.
    donors.Play(guildId, steps.back().time);
    rules.RemoveExpiredApplications(guildId, steps.back().time);
}

void SimulatedGuilds::PlayStep(Scene& scene, CatchUp::Step& step) {
    const Words& itsWords = words.At(scene.language);
    // A welcome takes the place of the line that might be due in the same step.
    if (HasRealNewcomer(scene.members, step.time)) {
        Talk(scene, step, PickFrom(itsWords.welcomes, step.random));
    } else if (const std::string* line = LineOfTalkAt(step.time, scene.guildId, itsWords.talk)) {
        Talk(scene, step, *line);
    }
    // The past that is played for a newcomer must leave the guild as it was shown to them.
    if (std::ranges::all_of(scene.members, &GuildSeat::IsSimulated)) return;
    const int size = scene.members.count();
    const float chance = size < kSmallGuild ? kChanceToRecruitWhileSmall : kChanceToRecruit;
    if (size < kMostSeatsRecruited && step.random.Value() < chance) Recruit(scene, step);
}

void SimulatedGuilds::Recruit(Scene& scene, CatchUp::Step& step) {
    const auto isWaiting = [&](const GuildSeat& application) { return GuildStore::ExpiryOf(application) > step.time; };
    if (std::ranges::count_if(store.ApplicationsTo(scene.guildId), isWaiting) >= kMostWaitingRecruits) return;
    for (int tried = 0; tried < kCandidatesTried; ++tried) {
        const PlayerCard candidate =
            world.simulated.Get(scene.language, step.random.Range(kFirstRecruit, kLastRecruit), step.time);
        // Players who have applied anywhere are passed over too, so any application found after
        // Join was made by it.
        const bool isFree = !store.SeatOf(candidate.id) && store.ApplicationsOf(candidate.id).empty();
        if (!isFree || candidate.power < scene.info.power_level_requirement) continue;

        rules.Join({candidate.id, step.time}, scene.guildId);
        // The officer points into scene.members, so the list may be replaced only after the
        // answers. Where a real officer decides there is none, and the application stays for them.
        if (const GuildSeat* officer = GuildStore::SimulatedOfficerOf(scene.members)) {
            for (const GuildSeat& application : store.ApplicationsOf(candidate.id))
                Answer(application, {officer->player_id, step.time});
        }
        // The next steps then see the recruit, both as a speaker and in the size that sets the
        // chance to recruit.
        scene.members = store.Members(scene.guildId);
        return;
    }
}

void SimulatedGuilds::Talk(const Scene& scene, CatchUp::Step& step, const std::string& line) {
    constexpr int kLikelySpeakers = 4;
    List<PlayerCard> speakers;
    for (const GuildSeat& seat : scene.members) {
        if (seat.IsSimulated()) speakers.push_back(store.CardOf(seat.player_id, step.time));
    }
    // A guild of real players alone stays silent.
    if (speakers.empty()) return;
    // One of those whom the member list shows as seen last.
    speakers.Sort([](const PlayerCard& a, const PlayerCard& b) { return a.lastActive > b.lastActive; });
    speakers.resize(std::min(speakers.count(), kLikelySpeakers));
    const GuildActor speaker{PickFrom(speakers, step.random).id, step.time};
    rooms.Say(scene.guildId, speaker, line);
}
