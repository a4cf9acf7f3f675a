#pragma once

#include "online/news/NewsRecords.h"
#include "online/session/TournamentRecords.h"

// Every week's tournament, worked out from the clock and assets/server/tournament.json: its days, its rule, its prizes
// and what the simulated rivals score in it. Nothing of this is stored.
class TournamentCalendar {
public:
    static constexpr int kSeats = 200;

    TournamentCalendar();

    // The id of the last tournament that has begun by then. It may be over: a short break lies between two.
    static int WeekAt(DateTime time);
    static DateTime StartOf(int week);
    static DateTime EndOf(int week);
    GvOnline::Tournament Describe(int week, DateTime now) const;
    bool HasLeague(int tier) const { return plan.leagues.HasIndex(tier); }

    // It rises through the week, and never falls. The lower seats, from 0, hold the stronger rivals.
    int64_t RivalScore(int week, int tier, int seat, DateTime now) const;
    // Far more than any run can score.
    bool IsBeyondPlay(int week, int tier, int64_t score) const;
    GvOnline::NewsItem PrizeLetter(int tier, int rank, int64_t score) const;

private:
    // `par` is a factor on the leagues' own, since some rules give more points than others.
    struct Rule : GvOnline::TournamentRule {
        DERIVED_FIELDS(TournamentRule, par)

        double par = 1;
    };
    // `par` is the score of a first run, by a team that was picked for the rule.
    struct League {
        FIELDS(par, prize_factor)

        double par = 0;
        double prize_factor = 1;
    };
    // As in the lowest league. A fixed one is the same in all.
    struct Prize : GvOnline::TournamentReward {
        DERIVED_FIELDS(TournamentReward, fixed)

        bool fixed = false;
    };
    // What the rival at that rank has at the start and at the end of the week, in pars.
    struct Mark {
        FIELDS(rank, opening, closing)

        double rank = 0, opening = 0, closing = 0;
    };
    struct Plan {
        FIELDS(rules, leagues, prizes, field, letter)

        List<Rule> rules;
        List<League> leagues;
        List<Prize> prizes;
        List<Mark> field;
        GvOnline::LocalizedItemI18n letter;
    };

    const Rule& RuleOf(int week) const { return plan.rules[week % plan.rules.count()]; }
    List<GvOnline::TournamentReward> PrizesOf(int tier) const;
    Mark MarkAt(double rank) const;

    Plan plan;
};
