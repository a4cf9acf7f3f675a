#include "standin/server/HostedAuthService.h"

#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "standin/server/Database.h"
#include "standin/signin/StandInToken.h"

namespace {

constexpr size_t kSessionTokenBytes = 32;

bool IsProof(const Hosted::Credential& credential, const StandInToken& token) {
    if (token.provider != credential.provider || token.account.empty()) return false;
    if (token.provider == Hosted::kAppleProvider)
        return token.hashedNonce == Hex::Encode(Crypto::Sha256(credential.nonce));
    return token.provider == Hosted::kFacebookProvider;
}

}  // namespace

HostedAuthService::HostedAuthService(Database& database, ApiRoutes& routes) : database(database) {
    database.Migrate("hosted_auth", {R"(
        CREATE TABLE IF NOT EXISTS hosted_accounts (provider TEXT, account TEXT, user_id TEXT NOT NULL,
                                                    PRIMARY KEY (provider, account));
        CREATE TABLE IF NOT EXISTS hosted_sessions (token_hash BLOB PRIMARY KEY, user_id TEXT NOT NULL))"});
    routes.Add("POST", Hosted::kAnonymousSignInPath, std::bind_front(&HostedAuthService::SignInAnonymously, this),
               ApiRoutes::Access::Anyone);
    routes.Add("POST", Hosted::kCredentialSignInPath, std::bind_front(&HostedAuthService::SignInWithCredential, this),
               ApiRoutes::Access::Anyone);
}

std::string HostedAuthService::Authenticate(std::string_view token) {
    const Value session = database.First("SELECT user_id FROM hosted_sessions WHERE token_hash = ?",
                                         {Value::Bytes(Crypto::Sha256(token))});
    if (session.IsNull()) throw ApiRefusal(401, Hosted::Error::kNotSignedIn, "the token is not valid");
    return session["user_id"].AsString();
}

Value HostedAuthService::SignInAnonymously(const ApiRequest&) {
    return OpenSession({.id = Crypto::NewGuid()});
}

Value HostedAuthService::SignInWithCredential(const ApiRequest& request) {
    const auto credential = FromValue<Hosted::Credential>(request.body);
    const StandInToken token = StandInToken::Decode(credential.token);
    if (!IsProof(credential, token))
        throw ApiRefusal(401, Hosted::Error::kInvalidCredential, "the credential is not valid");
    database.Run("INSERT OR IGNORE INTO hosted_accounts VALUES (?, ?, ?)",
                 {token.provider, token.account, Crypto::NewGuid()});
    const Value account = database.First("SELECT user_id FROM hosted_accounts WHERE provider = ? AND account = ?",
                                         {token.provider, token.account});
    return OpenSession({.id = account["user_id"].AsString(), .providers = {token.provider}});
}

Value HostedAuthService::OpenSession(Hosted::User user) {
    user.token = Base64::EncodeUrl(Crypto::RandomBytes(kSessionTokenBytes));
    database.Run("INSERT INTO hosted_sessions VALUES (?, ?)", {Value::Bytes(Crypto::Sha256(user.token)), user.id});
    return ToValue(user);
}
