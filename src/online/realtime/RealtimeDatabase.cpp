#include "online/realtime/RealtimeDatabase.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/codec/Records.h"
#include "guilds/raids/model/RaidRecords.h"
#include "online/hosted/HostedClient.h"
#include "online/session/OnlineManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

constexpr double kPollSeconds = 1;

}  // namespace

Task<> RealtimeDatabase::Listen(std::weak_ptr<Listener> listener) {
    try {
        if (const int refusal = co_await Read({listener})) throw Hosted::Error(refusal, "permission denied");
    } catch (const Hosted::Error&) {
        StartPolling(listener);
        throw;
    }
    StartPolling(listener);
}

Task<> RealtimeDatabase::Push(std::string path, Value value) {
    co_await Call(Realtime::kPushPath, ToJson(Realtime::PushRequest{std::move(path), std::move(value)}));
    // The writer hears of it like everyone else, and should not have to wait for that.
    nextPoll = 0;
}

void RealtimeDatabase::LogFailure(std::string_view place, const Hosted::Error& error) {
    CrashlyticsManager::LogCustom(
        fmt::format("{}::FirebaseException errorCode {}: {}", place, error.errorCode, error.what()));
}

void RealtimeDatabase::StartPolling(const std::weak_ptr<Listener>& listener) {
    listeners.push_back(listener);
    if (polling) return;
    nextPoll = Time::unscaledNow() + kPollSeconds;
    polling = Tasks::Launch(Poll(), OnlineManager::instance());
}

Routine RealtimeDatabase::Poll() {
    while (true) {
        co_await Until([this] { return Time::unscaledNow() >= nextPoll; });
        listeners.RemoveIf([](const auto& listener) { return listener.expired(); });
        if (listeners.empty()) co_return;
        nextPoll = Time::unscaledNow() + kPollSeconds;
        try {
            co_await Read(listeners);
        } catch (const Hosted::Error&) {
            // The cursors stay, so the next poll asks for the same again.
        }
    }
}

Task<int> RealtimeDatabase::Read(Listeners readers) {
    Realtime::ReadRequest request;
    for (const auto& reader : readers) request.queries.push_back(reader.lock()->query);
    // A raid's node calls answer with what they have changed in a room.
    const Realtime::Reply answer = co_await OnlineManager::instance()->serverUserSession->AskUntilCurrent(
        RaidPaths::kNodeCalls, [this, body = ToJson(request)] { return Call(Realtime::kReadPath, body); });
    if (answer.results.size() != readers.size()) throw Hosted::Error(Hosted::Error::kUnknown, "the reply is not whole");
    int refusal = 0;
    for (int i = 0; i < readers.count(); ++i) {
        if (answer.results[i].error) {
            refusal = answer.results[i].error;
        } else {
            Deliver(readers[i], answer.results[i]);
        }
    }
    co_return refusal;
}

void RealtimeDatabase::Deliver(const std::weak_ptr<Listener>& reader, const Realtime::QueryResult& result) {
    if (const auto listener = reader.lock()) listener->query.cursor = result.cursor;
    for (const Realtime::Snapshot& child : result.children) {
        // A handler may close the room.
        const auto listener = reader.lock();
        if (!listener) return;
        const SnapshotHandler& handler =
            listener->knownKeys.Add(child.key) ? listener->onChildAdded : listener->onChildChanged;
        // Nor must one that fails end the polling of every room.
        OnlineManager::instance()->Guard([&] { handler(child); });
    }
}

Task<Realtime::Reply> RealtimeDatabase::Call(const char* path, std::string body) {
    const std::shared_ptr<InternalApi> session = OnlineManager::instance()->serverUserSession;
    try {
        co_return co_await client.CallDatabase(path, body, session->SessionToken());
    } catch (const Hosted::Error& error) {
        // Before this device's saves go up over the other's.
        if (error.errorCode == GvOnlineError::kAnotherDevice) GlobalCallbacks::OnAnotherDeviceLoggedIn.NotifyAction();
        if (error.errorCode != GvOnlineError::kTokenExpired) throw;
    }
    co_await session->RefreshTokenApiCall();
    co_return co_await client.CallDatabase(path, body, session->SessionToken());
}
