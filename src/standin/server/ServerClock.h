#pragma once

#include "engine/time/DateTime.h"

class Database;

// Keeps the server's time from going back with the machine's clock. When that has been set back, time goes on from the
// latest moment that was served, until the machine's clock has come past that moment too. Otherwise everything that
// waits would wait until the old date.
class ServerClock {
public:
    explicit ServerClock(Database& database);

    // The time to serve when the machine's clock shows this.
    DateTime Read(DateTime machineTime);

private:
    void Store();

    Database& database;
    DateTime latest;
    // What the machine's clock lacks.
    TimeSpan ahead;
};
