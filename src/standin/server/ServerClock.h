#pragma once

#include "engine/time/Clock.h"

class Database;

// Keeps the server's time from going back with the machine's clock. While that is behind, time goes on from the latest
// moment that was served. Otherwise everything that waits would wait until the old date.
class ServerClock {
public:
    explicit ServerClock(Database& database);

    // The time to serve when the machine's clock shows this.
    DateTime Read(DateTime machineTime);

private:
    TimeSpan PassedBy(DateTime machineTime, const Clock::Uptime& now) const;
    void Store();

    Database& database;
    // Of the last reading: the time that was served, what the machine's clock lacked, and the uptime.
    DateTime latest;
    TimeSpan ahead;
    Clock::Uptime uptime;
};
