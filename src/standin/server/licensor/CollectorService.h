#pragma once

#include "standin/server/Api.h"

class Database;
struct ServerWorld;

// Stands in for the licensor's collector. It deciphers each envelope and keeps the newest events, each once however
// often it is sent.
class CollectorService {
public:
    static constexpr int kMostEvents = 1000;

    explicit CollectorService(ServerWorld& world);

private:
    RawReply Collect(const ApiRequest& request);

    Database& database;
};
