#pragma once

#include "online/cloud/FirebaseCloudProvider.h"
#include "online/social/ApplePlatform.h"
#include "online/social/FacebookPlatform.h"

// The two providers. Each remembers a sign-in for the next launch, and tells the publisher who signed in.

class CloudFacebookRunner final : public FirebaseCloudProvider<FacebookPlatform> {
public:
    void Initialize(GvOnline::FirebaseApi& i_firebaseInstance) override;
    void LogoutPlatformAndFirebase() override;

private:
    void PlatformLoggedInSuccesfullyInFirebase() override;
    Routine TrackUser();
};

class CloudAppleRunner final : public FirebaseCloudProvider<ApplePlatform> {
public:
    void Initialize(GvOnline::FirebaseApi& i_firebaseInstance) override;
    void LogoutPlatformAndFirebase() override;

private:
    void OnUpdate() override;
    void PlatformLoggedInSuccesfullyInFirebase() override;
    void TrackUser();
};
