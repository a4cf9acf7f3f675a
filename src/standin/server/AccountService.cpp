/*
 * Keeps player accounts in the database and proves who sends a request by means of signed tokens.
 * Login registers an id or checks its secret, notes the device in the player's row and hands out
 * an access and a refresh token. Authenticate and Refresh both pass through Verify, which holds a
 * token's claims against that row, so a login from another device shuts out earlier tokens without
 * any list of them. The constructor must have read the signing key before a token can be signed or
 * checked.
 */
#include "standin/server/AccountService.h"

#include "engine/base/Assets.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "engine/codec/Jwt.h"
#include "engine/codec/Records.h"
#include "engine/text/Utf8.h"
#include "online/session/PlayerRecords.h"
#include "standin/server/Database.h"
#include "standin/server/SimulatedPlayers.h"

namespace {

// Far above any real one, and low enough that a guild's sum cannot overflow, here or in a member's game.
constexpr int64_t kHighestPowerBelieved = 1'000'000'000'000;
constexpr char kFlagsFile[] = "server/flags.json";
constexpr size_t kKeyBytes = 32;
constexpr size_t kLongestIdentifier = 128;
constexpr int kLongestPlayerName = 20;
// Neither this nor kKeyBytes is stored beside a hash, so a change to either would make the secrets
// of all registered players fail to match.
constexpr int kSecretHashRounds = 1000;
constexpr int kAccessTokenHours = 4;
constexpr int kRefreshTokenDays = 30;
// The account status of a player in good standing.
constexpr int kOrdinaryStatus = 0x40;

std::string RequireIdentifier(const Value& body, const char* key) {
    const std::string& text = body[key].AsString();
    // The size is in bytes: 128 pass, 129 are refused.
    if (text.empty() || text.size() > kLongestIdentifier)
        throw ApiRefusal(400, ApiRefusal::kBadRequest, fmt::format("{} is missing or too long", key));
    return text;
}

std::string HashSecret(std::string_view secret, std::string_view salt) {
    return Crypto::Pbkdf2HmacSha1(secret, salt, kSecretHashRounds, kKeyBytes);
}

}  // namespace

AccountService::AccountService(Database& database, ApiRoutes& routes)
    : database(database), flags(ParseServerFile(kFlagsFile, Assets::Read(kFlagsFile))) {
    // The second step alters the table that the first creates, so their order matters.
    database.Migrate("accounts", {R"(
        CREATE TABLE IF NOT EXISTS keys (name TEXT PRIMARY KEY, value BLOB NOT NULL);
        CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, salt BLOB NOT NULL, secret_hash BLOB NOT NULL,
                                            device TEXT, hosted_id TEXT, profile TEXT))",
                                  // Profiles used to be stored unchecked. Every login sends a new one.
                                  R"(
        ALTER TABLE players ADD COLUMN last_active INTEGER NOT NULL DEFAULT 0;
        UPDATE players SET profile = NULL)"});
    // The random key is kept only on the first start. Later the row exists, the insert is ignored,
    // and the next line reads the old key back, so that tokens signed before a restart still
    // verify.
    database.Run("INSERT OR IGNORE INTO keys VALUES ('tokens', ?)", {Value::Bytes(Crypto::RandomBytes(kKeyBytes))});
    signingKey = database.First("SELECT value FROM keys WHERE name = 'tokens'")["value"].AsBytes();

    // Login and refresh are open to anyone because their callers have no valid access token yet.
    // The other two default to Access::Player and rely on the playerId that comes with it.
    routes.Add("POST", "/v2/auth/login", std::bind_front(&AccountService::Login, this), ApiRoutes::Access::Anyone);
    routes.Add("POST", "/v2/auth/refresh", std::bind_front(&AccountService::Refresh, this), ApiRoutes::Access::Anyone);
    routes.Add("POST", "/v2/players/profile", std::bind_front(&AccountService::StoreProfile, this));
    routes.Add("POST", "/v2/players/update/firebase", std::bind_front(&AccountService::StoreHostedId, this));
}

std::string AccountService::Authenticate(const ApiRequest& request) {
    const std::string id = Verify(request.bearerToken, "access", request.now)["sub"].AsString();
    // The last condition spares a write when a player sends several requests within the same
    // second.
    database.Run("UPDATE players SET last_active = ?1 WHERE id = ?2 AND last_active != ?1",
                 {request.now.ToUnixSeconds(), id});
    return id;
}

std::optional<PlayerCard> AccountService::Find(const std::string& playerId) {
    const Value row = database.First("SELECT hosted_id, profile, last_active FROM players WHERE id = ?", {playerId});
    if (row.IsNull()) return std::nullopt;
    PlayerCard card{.id = playerId,
                    .hostedId = row["hosted_id"].AsString(),
                    .lastActive = DateTime::FromUnixSeconds(row["last_active"].AsLong())};
    const auto profile = FromJson<UploadProfileRequest>(row.Get("profile", "{}"));
    // An empty field leaves the default of PlayerCard in place.
    if (!profile.name.empty()) card.name = profile.name;
    if (!profile.avatar.empty()) card.avatar = profile.avatar;
    if (!profile.language.empty()) card.language = profile.language;
    // The power is what the game claims, and the stored profile keeps it as sent. It is bounded
    // here on reading: -5 becomes 0, and two trillion becomes one trillion.
    card.power = std::clamp<int64_t>(profile.player_power, 0, kHighestPowerBelieved);
    return card;
}

Value AccountService::Login(const ApiRequest& request) {
    const std::string id = RequireIdentifier(request.body, "id");
    const std::string secret = RequireIdentifier(request.body, "secret");
    // This comes before the lookup, since an unknown id would be registered below and a simulated
    // player would then have a real account.
    if (SimulatedPlayers::Owns(id)) throw ApiRefusal(400, ApiRefusal::kBadRequest, "the id is reserved");
    const Value player = database.First("SELECT * FROM players WHERE id = ?", {id});
    if (player.IsNull()) {
        // Each player gets a salt of their own, so equal secrets do not give equal hashes.
        // Whatever secret comes with the first login becomes that of the account.
        const std::string salt = Crypto::RandomBytes(kKeyBytes);
        database.Run("INSERT INTO players (id, salt, secret_hash) VALUES (?, ?, ?)",
                     {id, Value::Bytes(salt), Value::Bytes(HashSecret(secret, salt))});
    } else if (!Crypto::SecretsMatch(HashSecret(secret, player["salt"].AsBytes()), player["secret_hash"].AsBytes())) {
        throw ApiRefusal(401, ApiRefusal::kWrongSecret, "the secret is wrong");
    }
    // This is where the account changes hands. After a login on device A and then on B, the row
    // says B, and Verify refuses the tokens that still say A. A new row also gets its device here,
    // as the insert leaves it out.
    database.Run("UPDATE players SET device = ?, last_active = ? WHERE id = ?",
                 {request.deviceId, request.now.ToUnixSeconds(), id});

    Value result = IssueTokens(id, request.deviceId, request.now);
    result.Set("flags", flags);
    result.Set("status", kOrdinaryStatus);
    // The row was read before a first login inserted it, so a new player has no hosted id here.
    result.Set("firebase_id", player["hosted_id"]);
    return result;
}

Value AccountService::Refresh(const ApiRequest& request) {
    const Value claims = Verify(request.body["refresh_token"].AsString(), "refresh", request.now);
    // The device is copied from the old token and not from the request, so a refresh cannot move
    // an account to another device. The new refresh token runs for its full term again from now.
    return IssueTokens(claims["sub"].AsString(), claims["device"].AsString(), request.now);
}

Value AccountService::StoreProfile(const ApiRequest& request) {
    // Passing through the struct keeps what is stored in a form that Find can parse again.
    auto profile = FromValue<UploadProfileRequest>(request.body);
    // Shortened, not refused: a refusal would also lose the rest of the profile.
    profile.name = Utf8::ToOneLine(Utf8::Substring(profile.name, 0, kLongestPlayerName));
    for (std::string* text : {&profile.firebase_id, &profile.avatar, &profile.language, &profile.last_completed_mission,
                              &profile.os_version, &profile.client_version})
        *text = std::string(Utf8::Substring(*text, 0, kLongestIdentifier));
    database.Run("UPDATE players SET profile = ? WHERE id = ?", {ToJson(profile), request.playerId});
    return Value::Map();
}

Value AccountService::StoreHostedId(const ApiRequest& request) {
    // A missing or overlong id throws while the arguments are built, before the statement runs, so
    // the earlier id stays.
    database.Run("UPDATE players SET hosted_id = ? WHERE id = ?",
                 {RequireIdentifier(request.body, "firebase_id"), request.playerId});
    return Value::Map();
}

Value AccountService::IssueTokens(const std::string& playerId, const std::string& deviceId, DateTime now) const {
    // The two tokens differ only in use and expiry. From a login at noon, access lasts until 16:00
    // and refresh for 30 days.
    const auto token = [&](const char* use, DateTime expiry) {
        return Sign(
            Value::Map({{"sub", playerId}, {"device", deviceId}, {"use", use}, {"exp", expiry.ToUnixSeconds()}}));
    };
    return Value::Map({{"access_token", token("access", now.AddHours(kAccessTokenHours))},
                       {"refresh_token", token("refresh", now.AddDays(kRefreshTokenDays))}});
}

std::string AccountService::Sign(const Value& claims) const {
    const std::string content =
        Base64::EncodeUrl(R"({"alg":"HS256","typ":"JWT"})") + "." + Base64::EncodeUrl(Json::Write(claims));
    // The signature covers the encoded text and not the claims, so a check needs only the text as
    // received and does not depend on how JSON is written.
    return content + "." + Base64::EncodeUrl(Crypto::HmacSha256(signingKey, content));
}

Value AccountService::SignedClaims(std::string_view token) const {
    // The last dot parts the signature from what it signs: "h.p.s" is split into "h.p" and "s".
    // The payload is read only once the signature matches. Use, device and expiry are not looked
    // at here; that is left to the caller.
    const size_t dot = token.rfind('.');
    const bool genuine = dot != token.npos &&
                         Crypto::SecretsMatch(token.substr(dot + 1),
                                              Base64::EncodeUrl(Crypto::HmacSha256(signingKey, token.substr(0, dot))));
    return genuine ? Jwt::UnverifiedPayload(token) : Value();
}

Value AccountService::Verify(std::string_view token, std::string_view use, DateTime now) {
    // A token with a wrong signature has null claims, which match no use and no player, so it ends
    // at the first refusal below.
    const Value claims = SignedClaims(token);
    const Value player = database.First("SELECT device FROM players WHERE id = ?", {claims["sub"]});
    // One from a database that this one has replaced is as good as expired: the game asks for another.
    if (claims["use"] != use || player.IsNull())
        throw ApiRefusal(401, ApiRefusal::kTokenExpired, "the token is not valid");
    // The device is compared before the expiry, so a game that has lost the account learns that
    // even from an old token, instead of being told merely to refresh it.
    if (player["device"] != claims["device"])
        throw ApiRefusal(401, ApiRefusal::kAnotherDevice, "the account is in use on another device");
    // The second of expiry is already too late: with exp 1000, a request at 999 passes and one at
    // 1000 does not.
    if (claims["exp"].AsLong() <= now.ToUnixSeconds())
        throw ApiRefusal(401, ApiRefusal::kTokenExpired, "the token has expired");
    return claims;
}
