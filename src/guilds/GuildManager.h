#pragma once

#include <memory>
#include <optional>

#include "engine/routines/Task.h"
#include "engine/time/DateTime.h"

class InternalApi;

enum class GuildMembershipStateEnum { NotRetrieved, Empty, Pending, Active };

// Pending(guilds)
class GuildManager {
public:
    static constexpr int NoError = 9000;

    explicit GuildManager(std::shared_ptr<InternalApi> session) {}

    Task<int> RetrieveGuildState() { co_return NoError; }
    // When the guild's state last came from the server, if it ever did.
    std::optional<DateTime> LastRetrieval() const { return std::nullopt; }

    GuildMembershipStateEnum latestRetrievedMembershipState = GuildMembershipStateEnum::NotRetrieved;
};
