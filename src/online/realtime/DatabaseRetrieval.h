#pragma once

#include "online/realtime/RealtimeDatabase.h"

// Hands the children of one node to a handler: those that are there, and from then on each that is added or changed.
class DatabaseRetrieval {
public:
    DatabaseRetrieval(RealtimeDatabase& database, std::string databaseReference,
                      RealtimeDatabase::SnapshotHandler onSnapshot)
        : database(database), databaseReference(std::move(databaseReference)), onSnapshot(std::move(onSnapshot)) {}

    // When the first read fails, that is reported and nothing listens.
    Task<bool> Load();
    void Cleanup();

    // Set by its room.
    bool isLoaded = false;

private:
    RealtimeDatabase& database;
    std::string databaseReference;
    RealtimeDatabase::SnapshotHandler onSnapshot;
    std::shared_ptr<RealtimeDatabase::Listener> queryReference;
};
