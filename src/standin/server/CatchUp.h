#pragma once

#include <functional>
#include <string>

#include "engine/base/Random.h"
#include "engine/time/DateTime.h"

class Database;

// The server has no tick and stops with the game, so a request first plays what has become due for the things that it
// touches:
//
//     for (CatchUp::Step& step : world.catchUp.TakeDue("guild/7", kPace, request.now)) LetMembersAct(7, step);
//
// Steps fall on fixed times and draw from their own seeds, so one long absence gives what many short ones would.
class CatchUp {
public:
    struct Pace {
        TimeSpan interval;
        // Of a longer absence only the last so many steps are played, which bounds the work of a request.
        int mostSteps;
    };

    struct Step {
        DateTime time;
        RandomGenerator random;
    };

    explicit CatchUp(Database& database);

    // The steps up to `now` that were not yet taken, the oldest first. A subject that never began has a full past.
    List<Step> TakeDue(const std::string& subject, Pace pace, DateTime now);
    // Simulated players go by the rules of real ones. What those refuse costs them the turn, and not the request that
    // plays it: every later one would fail in the same way.
    static void TakeTurn(const std::function<void()>& turn);
    // Gives the subject no steps up to `now`.
    void Begin(const std::string& subject, DateTime now);

    // The same draws for the same subject and number, on every server.
    static RandomGenerator Seeded(std::string_view subject, int64_t number = 0);

private:
    Database& database;
};
