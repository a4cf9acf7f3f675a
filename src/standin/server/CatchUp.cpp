/*
 * Works out which steps a subject has missed and records how far it has come. Steps are numbered
 * in whole intervals from tick zero, so a number alone fixes a step's time and, with the subject,
 * its seed.
 */
#include "standin/server/CatchUp.h"

#include <cstring>

#include "engine/codec/Crypto.h"
#include "standin/server/Api.h"
#include "standin/server/Database.h"

CatchUp::CatchUp(Database& database) : database(database) {
    database.Migrate("catch_up", {"CREATE TABLE caught_up (subject TEXT PRIMARY KEY, ticks INTEGER NOT NULL)"});
}

List<CatchUp::Step> CatchUp::TakeDue(const std::string& subject, Pace pace, DateTime now) {
    const int64_t interval = pace.interval.ticks();
    const int64_t taken =
        database.First("SELECT ticks FROM caught_up WHERE subject = ?", {subject}).Get("ticks", int64_t{0}) / interval;
    const int64_t last = now.ticks() / interval;
    List<Step> steps;
    // With an interval of 10, a stored 37 is step 3 and a now of 62 is step 6, so 4, 5 and 6 are
    // due; mostSteps of 2 leaves 5 and 6. A clock set back yields none.
    for (int64_t number = std::max(taken, last - pace.mostSteps) + 1; number <= last; ++number)
        steps.push_back({DateTime(number * interval, DateTimeKind::Utc), Seeded(subject, number)});
    if (!steps.empty()) Begin(subject, now);
    return steps;
}

void CatchUp::TakeTurn(const std::function<void()>& turn) {
    try {
        turn();
    } catch (const ApiRefusal& refusal) {
        PrintError(fmt::format("server: a simulated player was refused: {}", refusal.what()));
    }
}

void CatchUp::Begin(const std::string& subject, DateTime now) {
    database.Run("INSERT OR REPLACE INTO caught_up VALUES (?, ?)", {subject, now.ticks()});
}

RandomGenerator CatchUp::Seeded(std::string_view subject, int64_t number) {
    uint64_t seed = 0;
    std::memcpy(&seed, Crypto::Sha256(fmt::format("{}#{}", subject, number)).data(), sizeof seed);
    return RandomGenerator(seed);
}
