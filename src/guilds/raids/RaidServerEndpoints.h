#pragma once

#include <memory>
#include <string>

class GuildManager;
class InternalApi;

// Pending(raids)
class RaidServerEndpoints {
public:
    enum class ErrorCode { UnkownError = 0, MaximumRetryAttemptsReached = 15, NoError = 9000 };

    explicit RaidServerEndpoints(std::shared_ptr<InternalApi> session) {}

    void SetDependencies(std::shared_ptr<GuildManager> guildManager, std::string playerId) {}
};
