#include "standin/server/HostedStorageService.h"

#include "engine/base/Strings.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "engine/codec/Records.h"
#include "engine/platform/Files.h"
#include "standin/server/Database.h"
#include "standin/server/HostedAuthService.h"

namespace {

constexpr size_t kFileKeyBytes = 32;
constexpr size_t kFileVectorBytes = 16;

std::string ReadOrMakeKey(const Files::Path& file) {
    // With one that was emptied or cut short, no file could be stored ever again.
    if (const auto key = Files::ReadIfExists(file); key && key->size() == kFileKeyBytes) return *key;
    const std::string key = Crypto::RandomBytes(kFileKeyBytes);
    Files::Write(file, key);
    return key;
}

std::string Seal(std::string_view content, std::string_view key) {
    const std::string vector = Crypto::RandomBytes(kFileVectorBytes);
    return vector + Crypto::AesEncryptCbc(content, key, vector);
}

std::string Unseal(std::string_view sealed, std::string_view key) {
    return Crypto::AesDecryptCbc(sealed.substr(kFileVectorBytes), key, sealed.substr(0, kFileVectorBytes));
}

Value RequireFile(Value row) {
    if (row.IsNull()) throw ApiRefusal(404, Hosted::Error::kNoSuchFile, "there is no such file");
    return row;
}

}  // namespace

HostedStorageService::HostedStorageService(Database& database, ApiRoutes& routes, HostedAuthService& auth,
                                           const std::filesystem::path& keyFile)
    : database(database), auth(auth), key(ReadOrMakeKey(keyFile)) {
    database.Migrate("hosted_storage", {R"(
        CREATE TABLE IF NOT EXISTS hosted_files (name TEXT PRIMARY KEY, content BLOB NOT NULL, custom TEXT NOT NULL))"});
    // The hosted service has users of its own, and does not ask for the game's login.
    constexpr auto anyone = ApiRoutes::Access::Anyone;
    const std::string files = fmt::format("{}*", Hosted::kFilesPath);
    const std::string metadata = fmt::format("{}*", Hosted::kMetadataPath);
    routes.AddRaw("GET", files, std::bind_front(&HostedStorageService::GetFile, this), anyone);
    routes.Add("POST", files, std::bind_front(&HostedStorageService::PutFile, this), anyone);
    routes.Add("GET", metadata, std::bind_front(&HostedStorageService::GetMetadata, this), anyone);
    routes.Add("POST", metadata, std::bind_front(&HostedStorageService::PutMetadata, this), anyone);
}

std::string HostedStorageService::OwnFile(const ApiRequest& request, std::string_view prefix) {
    const std::string user = auth.Authenticate(request.bearerToken);
    const std::string file = request.path.substr(prefix.size());
    const List<std::string> folders = Strings::Split(file, "/");
    if (folders.count() != 3 || folders[1] != user)
        throw ApiRefusal(403, Hosted::Error::kNotTheOwner, "the file is not in this user's folder");
    return file;
}

RawReply HostedStorageService::GetFile(const ApiRequest& request) {
    const Value row = RequireFile(
        database.First("SELECT content FROM hosted_files WHERE name = ?", {OwnFile(request, Hosted::kFilesPath)}));
    return {.body = Unseal(row["content"].AsBytes(), key), .contentType = "application/octet-stream"};
}

Value HostedStorageService::PutFile(const ApiRequest& request) {
    const std::string file = OwnFile(request, Hosted::kFilesPath);
    const auto change = FromValue<Hosted::FileChange>(request.body);
    if (!change.replaces.empty() && !HoldsOneOf(change.replaces, file))
        throw ApiRefusal(412, Hosted::Error::kHoldsAnother, "the file has changed meanwhile");
    database.Run("INSERT OR REPLACE INTO hosted_files VALUES (?, ?, ?)",
                 {file, Value::Bytes(Seal(Base64::Decode(change.content), key)), ToJson(change.custom)});
    return MetadataOf(file);
}

Value HostedStorageService::GetMetadata(const ApiRequest& request) {
    return MetadataOf(OwnFile(request, Hosted::kMetadataPath));
}

Value HostedStorageService::PutMetadata(const ApiRequest& request) {
    const std::string file = OwnFile(request, Hosted::kMetadataPath);
    database.Run("UPDATE hosted_files SET custom = ? WHERE name = ?",
                 {ToJson(FromValue<Hosted::FileChange>(request.body).custom), file});
    return MetadataOf(file);
}

bool HostedStorageService::HoldsOneOf(const List<std::string>& ids, const std::string& file) {
    const Value row = database.First("SELECT custom FROM hosted_files WHERE name = ?", {file});
    return row.IsNull() || ids.Contains(Json::Parse(row["custom"].AsString()).Get(Hosted::kFileIdKey, ""));
}

Value HostedStorageService::MetadataOf(const std::string& file) {
    const Value row = RequireFile(database.First("SELECT custom FROM hosted_files WHERE name = ?", {file}));
    return Value::Map({{"custom", Json::Parse(row["custom"].AsString())}});
}
