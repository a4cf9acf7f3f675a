#pragma once

#include "online/hosted/HostedRecords.h"
#include "standin/server/Api.h"

class Database;

// The users of the hosted service: anonymous ones, and one for each account of a stand-in sign-in. Those accounts have
// no passwords, so whoever can reach this server can sign in as any of them. Of a session it keeps only the digest.
class HostedAuthService {
public:
    HostedAuthService(Database& database, ApiRoutes& routes);

    // The user whose token this is. Refuses any other.
    std::string Authenticate(std::string_view token);

private:
    Value SignInAnonymously(const ApiRequest& request);
    Value SignInWithCredential(const ApiRequest& request);
    Value OpenSession(Hosted::User user);

    Database& database;
};
