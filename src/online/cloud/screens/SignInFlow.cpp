/*
 * Runs a cloud sign-in and shows its progress. A caller asks RefuseIfOffline first, which shows
 * the refusal itself, and then Start, which hands the work to the cloud manager as a routine.
 */
#include "online/cloud/screens/SignInFlow.h"

#include "core/locale/Locale.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/session/OnlineManager.h"
#include "ui/popups/PopupReferences.h"

namespace {

Routine SignInBehindPopup(CloudManagerRunner* cloud, LoginType provider) {
    const auto popup = PopupReferences::instance()->ShowBlockingPopup(Locale::GetString("String_logging_in"),
                                                                      Locale::GetString("String_connecting_cloud"));
    // After the popup, so that a failure's question comes up in front of it.
    cloud->LoginToPlatform(provider);
    // Both states are polled, since a provider has a platform login and a Firebase login. The wait
    // asks whether they are still running, not how they ended, so a failure closes the popup too.
    co_await Until([&] {
        return cloud->GetPlatformStatus(provider) != PlatformLoginStatus::ePlatformLoginInProgress &&
               cloud->GetFirebaseStatus(provider) != FirebaseLoginStatus::LoginInStarted;
    });
    popup->DisableObject();
}

}  // namespace

bool SignInFlow::RefuseIfOffline(LoginType provider) {
    // A valid current time stands for a reachable server here.
    if (OnlineManager::instance()->IsCurrentTimeValid()) return false;
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_offline"),
                                               Locale::GetString("String_cannot_connect", EnumName(provider)));
    return true;
}

RoutineHandle SignInFlow::Start(LoginType provider) {
    const Ref<CloudManagerRunner> cloud = CloudManagerRunner::instance();
    return cloud->StartRoutine(SignInBehindPopup(cloud, provider));
}
