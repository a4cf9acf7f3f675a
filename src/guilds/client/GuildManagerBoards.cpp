#include "guilds/client/GuildEndpoints.h"
#include "guilds/client/GuildManager.h"

namespace {

template <class Board>
Task<GuildError> FetchBoard(AsyncLock& lock, Task<GuildReply<Board>> call, std::shared_ptr<Board>& latest,
                            const EmptyVoidDelegate& onChanged) {
    const auto turn = co_await lock.Acquire();
    const GuildReply<Board> reply = co_await call;
    if (reply.record) {
        latest = reply.record;
        onChanged.NotifyAction();
    }
    co_return reply.error;
}

}  // namespace

Task<BasicError> GuildManager::RetrieveGlobalLeaderboard() {
    return FetchBoard(globalLeaderboardSemaphore, endpoints->getGlobalLeaderboardAsyncRequest.Call(),
                      lastestGlobalLeaderboard, Callbacks::OnGlobalLeaderboardChanged);
}

Task<BasicError> GuildManager::RetrieveLocalLeaderboard(std::string language) {
    if (latestRetrievedGuild) language = latestRetrievedGuild->info.language;
    return FetchBoard(localLeaderboardSemaphore,
                      endpoints->getLocalLeaderboardAsyncRequest.Call({.language = language}), lastestLocalLeaderboard,
                      Callbacks::OnLocalLeaderboardChanged);
}

Task<BasicError> GuildManager::RetrieveGlobalLeaderboardPage(std::string cursor) {
    return FetchBoard(globalLeaderboardSemaphore,
                      endpoints->getPagedGlobalLeaderboardAsyncRequest.Call({.cursor = cursor}),
                      latestGlobalLeaderboardPage, Callbacks::OnGlobalLeaderboardChanged);
}

Task<BasicError> GuildManager::RetrieveLocalLeaderboardPage(std::string cursor, std::string language) {
    return FetchBoard(localLeaderboardSemaphore,
                      endpoints->getPagedLocalLeaderboardAsyncRequest.Call({{.cursor = cursor}, language}),
                      latestLocalLeaderboardPage, Callbacks::OnLocalLeaderboardChanged);
}

Task<ContestLeaderboardError> GuildManager::RetrieveContestLeaderboard(int64_t activeInstanceId, std::string cursor) {
    return FetchBoard(retrieveContestLeaderboardSemaphore,
                      endpoints->getContestLeaderboardAsync.Call({{.cursor = cursor}, activeInstanceId}),
                      latestContestPage, Callbacks::OnContstLeaderboardChanged);
}

Task<ContestLeaderboardError> GuildManager::RetrieveCurrentContestLeaderboard(std::string cursor) {
    return FetchBoard(retrieveContestLeaderboardSemaphore,
                      endpoints->getCurrentContestLeaderboardAsync.Call({.cursor = cursor}), latestContestPage,
                      Callbacks::OnContstLeaderboardChanged);
}
