#pragma once

#include <filesystem>
#include <optional>

#include "engine/routines/AsyncLock.h"
#include "engine/scene/Delegate.h"
#include "online/hosted/HostedClient.h"
#include "online/hosted/LoginType.h"

class SocialPlatform;

namespace GvOnline {

// The game's one gateway to the hosted service: who is signed in there, and that user's cloud save. The boot runner
// owns it. Without a user, the operations on the file log that and answer nothing.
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
    Task<Metadata> UploadCloudSave(std::string i_saveData, Hosted::CustomMetadata change);
    Task<Metadata> UploadSave(std::string i_saveData, int64_t i_saveTs);
    std::filesystem::path downloadPath() const { return persistentDataPath / kCloudFileName; }

    Event<> OnNewUserLoggedInFirebase;
    // When an upload last succeeded in this run.
    int64_t lastUploadTs = -1;

private:
    static std::optional<Hosted::Credential> CredentialOf(const SocialPlatform* socialPlatform);
    void OnNewUserLoggedIn(const HostedClient::UserPtr& newUser);

    std::optional<HostedClient> firebaseApp;
    // Lapses when the client drops the user.
    std::weak_ptr<const Hosted::User> currentUser;
    bool firebaseIdSyncedWithServer_ = false;
    AsyncLock cloudSaveSemaphore;
    const std::filesystem::path persistentDataPath;
};

}  // namespace GvOnline
