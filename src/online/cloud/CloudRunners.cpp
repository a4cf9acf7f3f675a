#include "online/cloud/CloudRunners.h"

#include "engine/platform/Preferences.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(CloudFacebookRunner)
REGISTER_COMPONENT(CloudAppleRunner)

namespace {
constexpr char kFacebookAutoLoginKey[] = "FbAutoLogin";
}

void CloudFacebookRunner::Initialize(GvOnline::FirebaseApi& i_firebaseInstance) {
    autoLogin = Preferences::HasKey(kFacebookAutoLoginKey);
    AnalyticsManager::SendCloudFlowEvent("Facebook Cloud intializing...");
    CloudProvider::Initialize(i_firebaseInstance);
}

void CloudFacebookRunner::LogoutPlatformAndFirebase() {
    autoLogin = false;
    Preferences::DeleteKey(kFacebookAutoLoginKey);
    CloudProvider::LogoutPlatformAndFirebase();
    AnalyticsManager::SendCloudFlowEvent("Facebook Cloud Logout.");
}

void CloudFacebookRunner::PlatformLoggedInSuccesfullyInFirebase() {
    AnalyticsManager::SendCloudFlowEvent("Facebook Cloud logged in sucessfully in Firebase.");
    CloudProvider::PlatformLoggedInSuccesfullyInFirebase();
    if (!std::exchange(autoLogin, true)) {
        AnalyticsManager::SendCloudFlowEvent("Tracking user.");
        StartRoutine(TrackUser());
    }
    Preferences::SetInt(kFacebookAutoLoginKey, 1);
}

Routine CloudFacebookRunner::TrackUser() {
    co_await Until([this] { return socialPlatform.User().has_value(); });
    const FacebookUser& user = *socialPlatform.User();
    for (const auto& [property, value] : {std::pair("user_email", user.Email),
                                          {"user_name_last", user.LastName},
                                          {"user_name_first", user.FirstName}}) {
        if (!value.empty()) QuillstoneSDK::States().GetState("user").Set(property, value);
    }
    QuillstoneSDK::Analytics().TrackAuthConnect(Quillstone::AuthProvider::Facebook, user.FacebookId);
}

void CloudAppleRunner::Initialize(GvOnline::FirebaseApi& i_firebaseInstance) {
    autoLogin = Preferences::HasKey(ApplePlatform::kUserIdKey);
    AnalyticsManager::SendCloudFlowEvent("Apple Cloud intializing...");
    CloudProvider::Initialize(i_firebaseInstance);
}

void CloudAppleRunner::OnUpdate() {
    if (socialPlatform.appleAuthManager) socialPlatform.appleAuthManager->Update();
}

void CloudAppleRunner::LogoutPlatformAndFirebase() {
    autoLogin = false;
    Preferences::DeleteKey(ApplePlatform::kUserIdKey);
    CloudProvider::LogoutPlatformAndFirebase();
    AnalyticsManager::SendCloudFlowEvent("Apple Cloud Logout.");
}

void CloudAppleRunner::PlatformLoggedInSuccesfullyInFirebase() {
    AnalyticsManager::SendCloudFlowEvent("Apple Cloud logged in sucessfully in Firebase.");
    CloudProvider::PlatformLoggedInSuccesfullyInFirebase();
    if (std::exchange(autoLogin, true)) return;
    AnalyticsManager::SendCloudFlowEvent("Tracking user.");
    TrackUser();
}

void CloudAppleRunner::TrackUser() {
    if (const auto& user = socialPlatform.User())
        QuillstoneSDK::Analytics().TrackAuthConnect(Quillstone::AuthProvider::Other, user->AppleId);
}
