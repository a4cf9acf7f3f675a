#pragma once

#include <memory>

#include "engine/net/Http.h"
#include "engine/routines/Task.h"
#include "online/hosted/HostedRecords.h"
#include "online/realtime/RealtimeRecords.h"

// The client of the hosted service, at the setting hosted_url or else beside the game's server. It keeps the signed-in
// user from one launch to the next, in an enciphered file. A call that fails throws a Hosted::Error.
class HostedClient {
public:
    using UserPtr = std::shared_ptr<const Hosted::User>;

    // Throws for options that name no bucket.
    explicit HostedClient(Hosted::AppOptions options);

    const Hosted::AppOptions& options() const { return options_; }
    // Null when there is none. A user whom the service no longer knows is dropped.
    const UserPtr& user() const { return user_; }

    // Of two sign-ins that overlap, the earlier one fails.
    Task<UserPtr> SignInAnonymously();
    Task<UserPtr> SignIn(Hosted::Credential credential);
    // Makes a sign-in that is under way fail, so that the present user stays.
    void AbandonSignIn() { ++signInsBegun; }
    void SignOut();

    // A location reads gs://BUCKET/USER/NAME.
    Task<std::string> GetBytes(std::string location, size_t maxBytes);
    // Only into the place of a file with one of these ids, unless there are none.
    Task<Hosted::FileMetadata> PutBytes(std::string location, std::string bytes, Hosted::CustomMetadata custom,
                                        List<std::string> replaces);
    Task<Hosted::FileMetadata> GetMetadata(std::string location);
    Task<Hosted::FileMetadata> UpdateMetadata(std::string location, Hosted::CustomMetadata custom);

    // A call to the realtime database, which also wants to know which player makes it.
    Task<Realtime::Reply> CallDatabase(std::string path, std::string body, std::string playerToken);

private:
    Task<UserPtr> Authenticate(HttpRequest request);
    Task<std::string> Send(HttpRequest request);

    Hosted::AppOptions options_;
    UserPtr user_;
    int signInsBegun = 0;
};
