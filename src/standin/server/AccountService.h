#pragma once

#include <optional>
#include <string>

#include "standin/server/Api.h"
#include "standin/server/PlayerCard.h"

class Database;

// Players, their logins and their profiles. An unknown id is registered by its first login. An account belongs to the
// device that logged in last; the tokens of any other are refused.
class AccountService {
public:
    AccountService(Database& database, ApiRoutes& routes);

    // The player whose access token the request bears, who counts as active from then. Refuses any other.
    std::string Authenticate(const ApiRequest& request);
    // A player who has not yet sent a profile has the name and avatar of a new game.
    std::optional<PlayerCard> Find(const std::string& playerId);
    // A JSON web token. Its claim "use" says what it is good for.
    std::string Sign(const Value& claims) const;
    // Null for a token that this server did not sign.
    Value SignedClaims(std::string_view token) const;

private:
    Value Login(const ApiRequest& request);
    Value Refresh(const ApiRequest& request);
    Value StoreProfile(const ApiRequest& request);
    Value StoreHostedId(const ApiRequest& request);

    Value IssueTokens(const std::string& playerId, const std::string& deviceId, DateTime now) const;
    Value Verify(std::string_view token, std::string_view use, DateTime now);

    Database& database;
    std::string signingKey;
    Value flags;
};
