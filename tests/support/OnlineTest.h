#pragma once

#include <deque>
#include <mutex>

#include "online/session/OnlineManager.h"
#include "standin/server/GameServer.h"
#include "support/GameTest.h"

// The real game against its local server, whose requests can be counted and whose replies can be replaced.
class OnlineTest : public GameTest {
protected:
    // Launches, and runs until the server's time is known.
    void LaunchOnline() {
        Launch();
        WatchServer();
        RunUntilOnline();
    }
    static void RunUntilOnline(double seconds = 20) {
        RunUntil([] { return online().IsCurrentTimeValid(); }, seconds);
    }

    // Needed again after a relaunch, which has a new server.
    void WatchServer() {
        server().Intercept([this](const ApiRequest& request) -> std::optional<RawReply> {
            const std::lock_guard lock(mutex);
            requests.push_back(request);
            std::deque<RawReply>& waiting = cannedReplies[request.path];
            if (waiting.empty()) return std::nullopt;
            const RawReply reply = waiting.front();
            waiting.pop_front();
            return reply;
        });
    }
    // The next requests to the path get these replies.
    void AnswerNext(std::string_view path, std::deque<RawReply> replies) {
        const std::lock_guard lock(mutex);
        cannedReplies[path] = std::move(replies);
    }
    List<ApiRequest> RequestsTo(std::string_view path) {
        const std::lock_guard lock(mutex);
        List<ApiRequest> found = requests;
        found.RemoveIf([&](const ApiRequest& request) { return request.path != path; });
        return found;
    }

    template <class T>
    static T Await(Task<T> task, double seconds = 20) {
        const Future<T> future = Tasks::Start(std::move(task));
        RunUntil([&] { return future.ready(); }, seconds);
        return future.result();
    }

    static OnlineManager& online() { return *OnlineManager::instance(); }

private:
    std::mutex mutex;
    List<ApiRequest> requests;
    OrderedMap<std::string, std::deque<RawReply>> cannedReplies;
};
