#pragma once

#include <memory>
#include <string>

class GuildManager;
class InternalApi;

// Pending(raids)
class RaidServerEndpoints {
public:
    explicit RaidServerEndpoints(std::shared_ptr<InternalApi> session) {}

    void SetDependencies(std::shared_ptr<GuildManager> guildManager, std::string playerId) {}
};
