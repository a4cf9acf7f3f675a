/*
 * Works out weekly tournaments from the clock and a plan that is read once, at construction. A
 * time gives a week number, which fixes the start and end and picks the rule in turn, and the
 * tier's league then scales prizes and scores. A rival's score is computed afresh at each call,
 * yet calls for the same moment agree because the random numbers are seeded by week, tier and
 * seat.
 */
#include "standin/server/tournament/TournamentCalendar.h"

#include "engine/base/Assets.h"
#include "engine/codec/Records.h"
#include "engine/text/Format.h"
#include "standin/server/Api.h"
#include "standin/server/CatchUp.h"

namespace {

constexpr int64_t kTicksPerWeek = 7 * TimeSpan::kTicksPerDay;
constexpr double kHoursBetweenTournaments = 4;
constexpr float kFewestHoursBetweenRuns = 9, kMostHoursBetweenRuns = 30;

// A Monday, at the daily reset. The week that begins here has the id 0.
DateTime FirstMonday() {
    return DateTime(1970, 1, 5, 10, 0, 0, DateTimeKind::Utc);
}

double Geometric(double from, double to, double share) {
    return from * std::pow(to / from, share);
}

}  // namespace

TournamentCalendar::TournamentCalendar() {
    constexpr char kFile[] = "server/tournament.json";
    FromValue(ParseServerFile(kFile, Assets::Read(kFile)), plan);
    // RuleOf divides by the number of rules, and MarkAt needs two marks to work between.
    if (plan.rules.empty() || plan.field.count() < 2)
        throw GameError(fmt::format("{} has no rules or no field", kFile));
}

int TournamentCalendar::WeekAt(DateTime time) {
    // The division drops the unfinished week, so 15 days after the first Monday gives 2. Earlier
    // times than week 1 are raised to it.
    return static_cast<int>(std::max<int64_t>((time - FirstMonday()).ticks() / kTicksPerWeek, 1));
}

DateTime TournamentCalendar::StartOf(int week) {
    return FirstMonday().AddTicks(week * kTicksPerWeek);
}

DateTime TournamentCalendar::EndOf(int week) {
    return StartOf(week + 1).AddHours(-kHoursBetweenTournaments);
}

GvOnline::Tournament TournamentCalendar::Describe(int week, DateTime now) const {
    GvOnline::Tournament tournament;
    tournament.id = week;
    tournament.start_time = StartOf(week);
    tournament.end_time = EndOf(week);
    tournament.state = now < StartOf(week) ? "pending" : now < EndOf(week) ? "active" : "finished";
    for (int tier = 0; HasLeague(tier); ++tier) {
        tournament.rules.push_back({tier, RuleOf(week)});
        tournament.rewards.push_back({tier, PrizesOf(tier)});
    }
    return tournament;
}

List<GvOnline::TournamentReward> TournamentCalendar::PrizesOf(int tier) const {
    List<GvOnline::TournamentReward> prizes;
    for (const Prize& prize : plan.prizes) {
        prizes.push_back(prize);
        // A value of 25 with a factor of 1.5 becomes 37.5 and is rounded to 38.
        if (!prize.fixed)
            prizes.back().value = static_cast<int>(std::lround(prize.value * plan.leagues[tier].prize_factor));
    }
    return prizes;
}

TournamentCalendar::Mark TournamentCalendar::MarkAt(double rank) const {
    // With marks at ranks 1, 10 and 100, rank 40 falls between the last two, at a share of 30 /
    // 90. The ranks must rise from mark to mark, or the share would divide by zero or pick the
    // wrong pair.
    int next = 1;
    while (next < plan.field.count() - 1 && plan.field[next].rank < rank) ++next;
    const Mark &above = plan.field[next - 1], &below = plan.field[next];
    const double share = (rank - above.rank) / (below.rank - above.rank);
    return {rank, Geometric(above.opening, below.opening, share), Geometric(above.closing, below.closing, share)};
}

int64_t TournamentCalendar::RivalScore(int week, int tier, int seat, DateTime now) const {
    // The order of the draws is part of the result: one more or one moved would change the scores
    // of a week already under way.
    RandomGenerator random = CatchUp::Seeded(fmt::format("tournament/{}/{}", week, tier), seat);
    const Mark mark = MarkAt(seat + 1 + random.Value());

    // Each plays at a pace of their own, so they overtake one another.
    const double pace = random.Range(kFewestHoursBetweenRuns, kMostHoursBetweenRuns);
    const double headStart = pace * random.Range(0.0f, 0.99f);
    const auto runsBy = [&](DateTime time) {
        return std::floor(((time - StartOf(week)).totalHours() + headStart) / pace);
    };
    // Counts whole runs. At a pace of 20 hours with a head start of 10, hour 35 gives floor(45 /
    // 20) = 2 runs out of the 8 made by the end at hour 164, so the progress is 0.25.
    const double progress = std::clamp(runsBy(now) / runsBy(EndOf(week)), 0.0, 1.0);
    return std::llround(plan.leagues[tier].par * RuleOf(week).par * Geometric(mark.opening, mark.closing, progress));
}

bool TournamentCalendar::IsBeyondPlay(int week, int tier, int64_t score) const {
    // The best run that was measured made about 80.
    constexpr double kMostPars = 1000;
    return static_cast<double>(score) > kMostPars * plan.leagues[tier].par * RuleOf(week).par;
}

GvOnline::NewsItem TournamentCalendar::PrizeLetter(int tier, int rank, int64_t score) const {
    GvOnline::NewsItem letter;
    letter.i18n = plan.letter;
    for (GvOnline::LocalizedNewsItem* texts : {&letter.i18n.en_US, &letter.i18n.ru_RU}) {
        texts->title = Format(texts->title, tier, rank, score);
        texts->body = Format(texts->body, tier, rank, score);
    }
    // Both ends of a range count, and a rank within several ranges gets the prize of each.
    for (const GvOnline::TournamentReward& prize : PrizesOf(tier)) {
        if (prize.rank_start <= rank && rank <= prize.rank_end)
            letter.action_definition.rewards.push_back({prize.type, prize.tag, prize.value});
    }
    return letter;
}
