#pragma once

#include "standin/server/Api.h"

class Database;

// A client that gets no reply sends its request again, under the same idempotency key. This remembers each player's
// last answer on a path, so that the second try is answered like the first and changes nothing.
class RepeatedRequests {
public:
    explicit RepeatedRequests(Database& database);

    // For the handler of a player's path that changes something.
    ApiRoutes::Handler Once(ApiRoutes::Handler handle);

private:
    Database& database;
};
