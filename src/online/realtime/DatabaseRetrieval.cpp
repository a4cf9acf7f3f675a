#include "online/realtime/DatabaseRetrieval.h"

Task<bool> DatabaseRetrieval::Load() {
    queryReference =
        std::make_shared<RealtimeDatabase::Listener>(Realtime::Query{databaseReference}, onSnapshot, onSnapshot);
    try {
        co_await database.Listen(queryReference);
        co_return true;
    } catch (const Hosted::Error& error) {
        RealtimeDatabase::LogFailure("RaidDatabase::Load", error);
    }
    Cleanup();
    co_return false;
}

void DatabaseRetrieval::Cleanup() {
    queryReference = nullptr;
    isLoaded = false;
}
