#pragma once

#include <memory>

#include "engine/routines/Task.h"
#include "engine/scene/Delegate.h"
#include "online/hosted/HostedRecords.h"
#include "online/realtime/RealtimeRecords.h"

class HostedClient;

// The game's view of the hosted realtime database. While there are listeners, one short request a second asks what has
// changed for them all. Each carries a cursor, so an outage loses and repeats nothing.
class RealtimeDatabase {
public:
    using SnapshotHandler = Delegate<void(const Realtime::Snapshot&)>;

    // It listens for as long as someone holds it.
    struct Listener {
        Realtime::Query query;
        SnapshotHandler onChildAdded, onChildChanged;
        OrderedSet<std::string> knownKeys;
    };

    explicit RealtimeDatabase(HostedClient& client) : client(client) {}
    RealtimeDatabase(const RealtimeDatabase&) = delete;
    ~RealtimeDatabase() { polling.Stop(); }

    // Reads the node now, reporting its children as added, and listens from then on. When that read fails it throws a
    // Hosted::Error; a listener that is kept in spite of it gets its first read with a later poll.
    Task<> Listen(std::weak_ptr<Listener> listener);
    // Throws a Hosted::Error.
    Task<> Push(std::string path, Value value);

    // For a first read that failed.
    static void LogFailure(std::string_view place, const Hosted::Error& error);

private:
    using Listeners = List<std::weak_ptr<Listener>>;

    void StartPolling(const std::weak_ptr<Listener>& listener);
    Routine Poll();
    // Answers the number of the last refusal, or 0.
    Task<int> Read(Listeners readers);
    static void Deliver(const std::weak_ptr<Listener>& reader, const Realtime::QueryResult& result);
    Task<Realtime::Reply> Call(const char* path, std::string body);

    HostedClient& client;
    Listeners listeners;
    RoutineHandle polling;
    double nextPoll = 0;
};

// Something open on the database for the signed-in user.
class RealtimeRoom {
public:
    virtual ~RealtimeRoom() = default;

    // Stops listening, and forgets what it holds.
    virtual void CleanObject() = 0;
};
