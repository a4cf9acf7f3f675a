#pragma once

#include "standin/server/Api.h"

class Database;
struct ServerWorld;

// Stands in for the licensor's consent service: data subjects, and the purposes that each has agreed to.
class ConsentService {
public:
    explicit ConsentService(ServerWorld& world);

private:
    Value Create(const ApiRequest& request);
    Value SetPurposes(const ApiRequest& request);
    // Refuses an unknown subject.
    Value Profile(const ApiRequest& request);

    Database& database;
};
