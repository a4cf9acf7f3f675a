#include "online/hosted/FirebaseApi.h"

#include "engine/base/Assets.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Records.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"
#include "engine/routines/Workers.h"
#include "online/cloud/AccountConflictInfo.h"
#include "online/social/SocialPlatform.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace GvOnline {

FirebaseApi::FirebaseApi() : persistentDataPath(Platform::dataFolder()) {}

Task<bool> FirebaseApi::InitializeWithJson(std::string initJson) {
    if (!co_await CanInitialize()) co_return false;
    try {
        firebaseApp.emplace(FromJson<Hosted::AppOptions>(initJson));
        database.emplace(*firebaseApp);
    } catch (const GameError& error) {
        CrashlyticsManager::LogCustom(error.what());
    }
    co_return firebaseApp.has_value();
}

Task<bool> FirebaseApi::Initialize() {
    return InitializeWithJson(Assets::Read("hosted/prod.json"));
}

Task<bool> FirebaseApi::LoginAnonymous() {
    if (!firebaseApp) {
        CrashlyticsManager::LogCustom("FirebaseApi: not initialized");
        co_return false;
    }
    if (firebaseApp->user() && firebaseApp->user()->IsAnonymous()) {
        currentUser = firebaseApp->user();
        co_return true;
    }
    SignOut();
    OnNewUserLoggedIn(co_await firebaseApp->SignInAnonymously());
    co_return true;
}

Task<FirebaseApi::LoginStatus> FirebaseApi::LoginFirebaseWithSocialCredentialsAsync(
    const SocialPlatform* socialPlatform) {
    if (!firebaseApp) {
        CrashlyticsManager::LogCustom("FirebaseApi: not initialized");
        co_return LoginStatus::Uninitialized;
    }
    if (socialPlatform && HoldsUserOf(socialPlatform->firebaseProviderId())) {
        firebaseApp->AbandonSignIn();
        currentUser = firebaseApp->user();
        co_return LoginStatus::Success;
    }
    SignOut();
    const auto credential = CredentialOf(socialPlatform);
    if (!credential) co_return LoginStatus::Error;
    OnNewUserLoggedIn(co_await firebaseApp->SignIn(*credential));
    co_return LoginStatus::Success;
}

std::optional<Hosted::Credential> FirebaseApi::CredentialOf(const SocialPlatform* socialPlatform) {
    const auto refuse = [](std::string_view reason) {
        CrashlyticsManager::LogCustom(reason);
        return std::optional<Hosted::Credential>();
    };
    if (!socialPlatform) return refuse("Wrong platform for type");
    const Hosted::Credential credential{socialPlatform->firebaseProviderId(), socialPlatform->GetAuthToken(),
                                        socialPlatform->GetAuthNonce()};
    switch (socialPlatform->firebaseLoginType()) {
        case LoginType::Facebook:
            return credential.token.empty() ? refuse("FirebaseApi: FB authToken is null / empty!") : credential;
        case LoginType::Apple:
            if (!credential.token.empty() && !credential.nonce.empty()) return credential;
            return refuse("FirebaseManager.LoginInternal: try to login, but have no nonce or auth token");
        default: return refuse("FirebaseApi: Unknown login type!");
    }
}

void FirebaseApi::OnNewUserLoggedIn(const HostedClient::UserPtr& newUser) {
    LeaveAll(chatRoomsDict);
    LeaveAll(raidRoomsDict);
    StopGuildChangedMonitor();
    currentUser = newUser;
    firebaseIdSyncedWithServer_ = false;
    OnNewUserLoggedInFirebase();
}

void FirebaseApi::SignOut() {
    firebaseIdSyncedWithServer_ = false;
    if (!IsLoggedIn()) return;
    firebaseApp->SignOut();
    currentUser.reset();
    LeaveAll(chatRoomsDict);
}

std::string FirebaseApi::UserId() const {
    return firebaseApp && firebaseApp->user() ? firebaseApp->user()->id : "";
}

bool FirebaseApi::HoldsUserOf(std::string_view providerId) const {
    const Hosted::User* user = firebaseApp ? firebaseApp->user().get() : nullptr;
    return user && !user->providers.empty() && user->providers.back() == providerId;
}

std::optional<std::string> FirebaseApi::GetRemoteStorage(std::string_view fileName) const {
    if (const auto user = currentUser.lock())
        return fmt::format("gs://{}/{}/{}", firebaseApp->options().storage_bucket, Http::Escape(user->id), fileName);
    CrashlyticsManager::LogCustom("No user logged in");
    return std::nullopt;
}

Task<FirebaseApi::Metadata> FirebaseApi::DownloadMetadata() {
    const auto file = GetRemoteStorage(kCloudFileName);
    if (!file) co_return std::nullopt;
    co_return co_await firebaseApp->GetMetadata(*file);
}

Task<FirebaseApi::Metadata> FirebaseApi::GetSaveMetaData() {
    if (!UserId().empty()) co_return co_await DownloadMetadata();
    CrashlyticsManager::LogCustom("user not logged in");
    co_return std::nullopt;
}

Task<FirebaseApi::Metadata> FirebaseApi::UploadMetadata(Hosted::CustomMetadata change) {
    const auto file = GetRemoteStorage(kCloudFileName);
    try {
        if (file) co_return co_await firebaseApp->UpdateMetadata(*file, std::move(change));
    } catch (const Hosted::Error& error) {
        CrashlyticsManager::LogCustom(fmt::format("UploadMetadata error: {}", error.what()));
    }
    co_return std::nullopt;
}

Task<bool> FirebaseApi::DownloadCloudSave() {
    const auto file = GetRemoteStorage(kCloudFileName);
    if (!file) co_return false;
    try {
        const std::string packed = co_await firebaseApp->GetBytes(*file, kLargestDownload);
        Files::Write(downloadPath(), Gzip::Decompress(packed, kLargestUnpackedSave));
        co_return true;
    } catch (const GameError& error) {
        CrashlyticsManager::LogCustom(error.what());
        co_return false;
    }
}

Task<FirebaseApi::Metadata> FirebaseApi::UploadSave(std::string i_saveData, AccountConflictInfo info,
                                                    List<std::string> replaces) {
    // Named before the wait, so that it cannot land in the folder of a user who signs in meanwhile.
    const auto file = GetRemoteStorage(kCloudFileName);
    if (!file) co_return std::nullopt;
    if (info.playerId.empty()) {
        CrashlyticsManager::LogCustom("current player id is null?");
        co_return std::nullopt;
    }
    try {
        const Future<std::string> packed =
            Workers::Run([save = std::move(i_saveData)] { return Gzip::Compress(save); });
        co_return co_await firebaseApp->PutBytes(*file, co_await packed, info.ToDictionary(), std::move(replaces));
    } catch (const Hosted::Error& error) {
        if (error.errorCode == Hosted::Error::kHoldsAnother) throw;
        CrashlyticsManager::LogCustom(error.what());
    } catch (const GameError& error) {
        CrashlyticsManager::LogCustom(fmt::format("UploadSave exception: {}", error.what()));
    }
    co_return std::nullopt;
}

}  // namespace GvOnline
