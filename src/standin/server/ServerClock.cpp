#include "standin/server/ServerClock.h"

#include "standin/server/Database.h"

namespace {

// A clock that is behind by less is not wrong but slightly corrected, or put right again. Time stands still for it.
constexpr double kCorrectionSeconds = 60;
// Whoever puts a clock right by hand may leave it slow, by less than this share of the error. Time would leap by the
// rest.
constexpr double kErrorLeftByHand = 0.01;

}  // namespace

ServerClock::ServerClock(Database& database) : database(database) {
    database.Migrate("served_time", {R"(
        CREATE TABLE served_time (latest_ticks INTEGER NOT NULL, ahead_ticks INTEGER NOT NULL);
        INSERT INTO served_time VALUES (0, 0))"});
    const Value row = database.First("SELECT latest_ticks, ahead_ticks FROM served_time");
    latest = DateTime(row["latest_ticks"].AsLong(), DateTimeKind::Utc);
    ahead = TimeSpan(row["ahead_ticks"].AsLong());
}

DateTime ServerClock::Read(DateTime machineTime) {
    const TimeSpan lag = latest - machineTime;
    if (lag.totalSeconds() < kCorrectionSeconds) {
        ahead = {};
    } else if (lag > ahead || lag.totalSeconds() < ahead.totalSeconds() * kErrorLeftByHand) {
        ahead = lag;
    }
    latest = std::max(latest, machineTime + ahead);
    Store();
    return latest;
}

void ServerClock::Store() {
    try {
        database.Run("UPDATE served_time SET latest_ticks = ?, ahead_ticks = ?", {latest.ticks(), ahead.ticks()});
    } catch (const GameError&) {
        // A full disk must not stop the clock. The next request tries again.
    }
}
