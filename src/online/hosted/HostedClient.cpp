#include "online/hosted/HostedClient.h"

#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "engine/codec/Records.h"
#include "engine/platform/Settings.h"
#include "online/transport/InternalApi.h"
#include "state/cache/LocalFilePathAssistant.h"

namespace {

constexpr char kUserFile[] = "hosted_user";
constexpr auto kUserFolder = LocalFilePathAssistant::FilePath::SaveFolder;
constexpr std::string_view kLocationScheme = "gs://";
constexpr double kDatabaseTimeoutSeconds = 10;

HttpRequest Get(std::string_view path) {
    return {.url = Settings::Get("hosted_url", InternalApi::ServerUrl()).append(path)};
}

HttpRequest Post(std::string_view path, std::string body) {
    HttpRequest request = Get(path);
    request.method = HttpMethod::Post;
    request.headers.Add("Content-Type", "application/json");
    request.body = std::move(body);
    return request;
}

std::string PathOf(std::string_view prefix, std::string_view location) {
    return std::string(prefix).append(location.substr(kLocationScheme.size()));
}

template <class Record>
Record ReadData(const std::string& reply) {
    try {
        if (const Value envelope = Json::Parse(reply); envelope["data"].IsMap())
            return FromValue<Record>(envelope["data"]);
    } catch (const GameError&) {
        // The reader's message may quote the reply, which may hold a token.
    }
    throw Hosted::Error(Hosted::Error::kUnknown, "the reply cannot be read");
}

Hosted::Error ErrorOf(const HttpResponse& reply) {
    try {
        const auto refusal = FromJson<GvOnlineError>(reply.body);
        return {refusal.errorCode, refusal.message};
    } catch (const GameError&) {
        return {Hosted::Error::kUnknown, reply.error};
    }
}

HostedClient::UserPtr LoadUser() {
    const auto stored =
        LocalFilePathAssistant::LoadFile(kUserFile, kUserFolder, LocalFilePathAssistant::ContentPassPhrase());
    try {
        return stored ? FromJson<std::shared_ptr<Hosted::User>>(*stored) : nullptr;
    } catch (const GameError&) {
        return nullptr;
    }
}

}  // namespace

HostedClient::HostedClient(Hosted::AppOptions options) : options_(std::move(options)), user_(LoadUser()) {
    if (options_.storage_bucket.empty()) throw GameError("the hosted service's options name no storage bucket");
}

Task<HostedClient::UserPtr> HostedClient::SignInAnonymously() {
    return Authenticate(Post(Hosted::kAnonymousSignInPath, "{}"));
}

Task<HostedClient::UserPtr> HostedClient::SignIn(Hosted::Credential credential) {
    return Authenticate(Post(Hosted::kCredentialSignInPath, ToJson(credential)));
}

Task<HostedClient::UserPtr> HostedClient::Authenticate(HttpRequest request) {
    const int attempt = ++signInsBegun;
    const auto user = ReadData<Hosted::User>(co_await Send(std::move(request)));
    if (user.id.empty() || user.token.empty()) throw Hosted::Error(Hosted::Error::kUnknown, "the reply names no user");
    if (attempt != signInsBegun) throw Hosted::Error(Hosted::Error::kUnknown, "a later sign-in has taken over");
    user_ = std::make_shared<Hosted::User>(user);
    LocalFilePathAssistant::SaveFile(kUserFile, ToJson(user), kUserFolder, LocalFilePathAssistant::ContentPassPhrase());
    co_return user_;
}

void HostedClient::SignOut() {
    user_ = nullptr;
    LocalFilePathAssistant::DeleteFile(kUserFile, kUserFolder);
}

Task<std::string> HostedClient::GetBytes(std::string location, size_t maxBytes) {
    HttpRequest request = Get(PathOf(Hosted::kFilesPath, location));
    request.maxReplyBytes = maxBytes;
    return Send(std::move(request));
}

Task<Hosted::FileMetadata> HostedClient::PutBytes(std::string location, std::string bytes,
                                                  Hosted::CustomMetadata custom, List<std::string> replaces) {
    const Hosted::FileChange change{Base64::Encode(bytes), std::move(custom), std::move(replaces)};
    co_return ReadData<Hosted::FileMetadata>(co_await Send(Post(PathOf(Hosted::kFilesPath, location), ToJson(change))));
}

Task<Hosted::FileMetadata> HostedClient::GetMetadata(std::string location) {
    co_return ReadData<Hosted::FileMetadata>(co_await Send(Get(PathOf(Hosted::kMetadataPath, location))));
}

Task<Hosted::FileMetadata> HostedClient::UpdateMetadata(std::string location, Hosted::CustomMetadata custom) {
    const Hosted::FileChange change{.custom = std::move(custom)};
    co_return ReadData<Hosted::FileMetadata>(
        co_await Send(Post(PathOf(Hosted::kMetadataPath, location), ToJson(change))));
}

Task<Realtime::Reply> HostedClient::CallDatabase(std::string path, std::string body, std::string playerToken) {
    HttpRequest request = Post(path, std::move(body));
    request.headers.Add("Authorization", "Bearer " + playerToken);
    if (user_) request.headers.Add(Hosted::kUserTokenHeader, user_->token);
    request.timeoutSeconds = kDatabaseTimeoutSeconds;
    co_return ReadData<Realtime::Reply>(co_await Send(std::move(request)));
}

Task<std::string> HostedClient::Send(HttpRequest request) {
    const std::string token = user_ ? user_->token : "";
    request.headers.Add("X-Api-Key", Settings::Get("hosted_api_key", options_.api_key));
    // A call to the database bears the player's token already, and keeps it.
    if (user_) request.headers.Add("Authorization", "Bearer " + token);
    HttpResponse reply = co_await Http::Send(std::move(request));
    if (reply.ok()) co_return std::move(reply.body);

    const Hosted::Error error = ErrorOf(reply);
    if (error.errorCode == Hosted::Error::kNotSignedIn && user_ && user_->token == token) SignOut();
    throw error;
}
