#include "standin/server/ServerClock.h"

#include "standin/server/Database.h"

namespace {

// A clock that is behind by less is not wrong but slightly corrected, or put right again. Time stands still for it.
constexpr double kCorrectionSeconds = 60;

}  // namespace

ServerClock::ServerClock(Database& database) : database(database) {
    database.Migrate("served_time", {R"(
        CREATE TABLE served_time (latest_ticks INTEGER NOT NULL, ahead_ticks INTEGER NOT NULL);
        INSERT INTO served_time VALUES (0, 0))",
                                     R"(
        ALTER TABLE served_time ADD COLUMN machine_start TEXT NOT NULL DEFAULT '';
        ALTER TABLE served_time ADD COLUMN uptime_ticks INTEGER NOT NULL DEFAULT 0)"});
    const Value row = database.First("SELECT * FROM served_time");
    latest = DateTime(row["latest_ticks"].AsLong(), DateTimeKind::Utc);
    ahead = TimeSpan(row["ahead_ticks"].AsLong());
    uptime = {row["machine_start"].AsString(), TimeSpan(row["uptime_ticks"].AsLong())};
}

DateTime ServerClock::Read(DateTime machineTime) {
    const Clock::Uptime now = Clock::SinceStart();
    const DateTime due = latest + PassedBy(machineTime, now);
    latest = (due - machineTime).totalSeconds() < kCorrectionSeconds ? std::max(latest, machineTime) : due;
    ahead = latest - machineTime;
    uptime = now;
    Store();
    return latest;
}

TimeSpan ServerClock::PassedBy(DateTime machineTime, const Clock::Uptime& now) const {
    if (now.start == uptime.start) return std::max(now.time - uptime.time, TimeSpan());
    // The machine has been started anew, and nothing but its clock can tell. One that has come past the latest moment
    // was put right meanwhile, or never wrong.
    return machineTime < latest ? std::max(machineTime - (latest - ahead), TimeSpan()) : TimeSpan();
}

void ServerClock::Store() {
    try {
        database.Run("UPDATE served_time SET latest_ticks = ?, ahead_ticks = ?, machine_start = ?, uptime_ticks = ?",
                     {latest.ticks(), ahead.ticks(), uptime.start, uptime.time.ticks()});
    } catch (const GameError&) {
        // A full disk must not stop the clock. The next request tries again.
    }
}
