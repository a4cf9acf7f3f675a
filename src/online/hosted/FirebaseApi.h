#pragma once

#include <filesystem>
#include <optional>

#include "engine/scene/Delegate.h"
#include "online/hosted/HostedClient.h"
#include "online/hosted/LoginType.h"
#include "online/realtime/RealtimeDatabase.h"

class RaidDatabase;
class SocialPlatform;
struct AccountConflictInfo;
struct RaidDataHolder;

namespace GvOnline {

class ChatRoom;
class GuildStatusMonitor;

// The game's one gateway to the hosted service: who is signed in there, that user's cloud save, and the realtime rooms.
// The boot runner owns it. Without a user, the operations on the file log that and answer nothing.
class FirebaseApi {
public:
    enum class LoginStatus { Uninitialized = -1, Success = 0, Error = 1 };
    using Metadata = std::optional<Hosted::FileMetadata>;

    static constexpr char kCloudFileName[] = "cloud_gdata";
    static constexpr size_t kLargestDownload = 1 << 20;
    // Far above any real save.
    static constexpr size_t kLargestUnpackedSave = 32 << 20;

    FirebaseApi();

    // The client needs nothing of the platform but HTTP.
    static Task<bool> CanInitialize() { co_return true; }
    Task<bool> InitializeWithJson(std::string initJson);
    // With the production configuration.
    Task<bool> Initialize();

    // These two throw the service's error.
    Task<bool> LoginAnonymous();
    Task<LoginStatus> LoginFirebaseWithSocialCredentialsAsync(const SocialPlatform* socialPlatform);
    void SignOut();

    bool IsLoggedIn() const { return !currentUser.expired(); }
    bool IsAnonymous() const { return IsLoggedIn() && currentUser.lock()->IsAnonymous(); }
    // These two speak of the service's own user, who may be left from an earlier launch. The id is empty without one.
    std::string UserId() const;
    bool HoldsUserOf(std::string_view providerId) const;
    // Whether the game's server knows this user.
    bool firebaseIdSyncedWithServer() const { return firebaseIdSyncedWithServer_; }
    void SetFirebaseIdSyncedWithServer() { firebaseIdSyncedWithServer_ = true; }

    std::optional<std::string> GetRemoteStorage(std::string_view fileName) const;
    // These two throw the service's error, also when there is no file.
    Task<Metadata> DownloadMetadata();
    Task<Metadata> GetSaveMetaData();
    Task<Metadata> UploadMetadata(Hosted::CustomMetadata change);
    // Leaves the unpacked save at downloadPath().
    Task<bool> DownloadCloudSave();
    // Throws only when the cloud holds another save than those that may be replaced (any, if none is named).
    Task<Metadata> UploadSave(std::string i_saveData, AccountConflictInfo info, List<std::string> replaces);
    std::filesystem::path downloadPath() const { return persistentDataPath / kCloudFileName; }

    // Rooms belong to the signed-in user, and close when that changes. Opening one waits until the game's server knows
    // the user. A join answers the room that is open already, or null when it cannot be read.
    Task<std::shared_ptr<ChatRoom>> JoinGuildChat(std::string guild_id);
    Task<std::shared_ptr<ChatRoom>> JoinGlobalChat();
    void LeaveGuildChat(std::string_view guild_id);
    Task<std::shared_ptr<RaidDatabase>> JoinRaidRoom(std::string guild_id, std::string battlegroup_id,
                                                     std::shared_ptr<RaidDataHolder> dataHolder);
    void LeaveRaidRoom(std::string_view guild_id, std::string_view battlegroup_id);
    // The handler is given the new guild's id, or the empty text.
    Task<> LoadGuildChangedMonitor(std::string currentGuildId, Delegate<void(std::string)> guildChangedDelegate);
    void StopGuildChangedMonitor() { guildStateMonitor = nullptr; }
    bool IsGuildMonitorRunning() const { return guildStateMonitor != nullptr; }

    Event<> OnNewUserLoggedInFirebase;

private:
    // By node path.
    using Rooms = OrderedMap<std::string, std::shared_ptr<RealtimeRoom>>;

    Task<std::shared_ptr<ChatRoom>> JoinChat(std::string path);
    Task<> WaitUntilSynced() const;
    static void LeaveRoom(Rooms& rooms, std::string_view path);
    static void LeaveAll(Rooms& rooms);

    static std::optional<Hosted::Credential> CredentialOf(const SocialPlatform* socialPlatform);
    void OnNewUserLoggedIn(const HostedClient::UserPtr& newUser);

    std::optional<HostedClient> firebaseApp;
    // Lapses when the client drops the user.
    std::weak_ptr<const Hosted::User> currentUser;
    bool firebaseIdSyncedWithServer_ = false;
    std::optional<RealtimeDatabase> database;
    Rooms chatRoomsDict, raidRoomsDict;
    std::shared_ptr<GuildStatusMonitor> guildStateMonitor;
    const std::filesystem::path persistentDataPath;
};

}  // namespace GvOnline
