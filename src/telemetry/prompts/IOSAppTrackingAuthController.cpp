#include "telemetry/prompts/IOSAppTrackingAuthController.h"

#include "publisher_sdk/QuillstoneSDK.h"

Quillstone::Once<AuthorizationStatus>& IOSAppTrackingAuthController::RequestTrackingAuthorization() {
    _requesting.Complete(CurrentStatus());
    return _requesting;
}

void IOSAppTrackingAuthController::setup() {
    const auto ignore = [](const Value&) {};
    QuillstoneSDK::DefineAction({.referenceName = "QS AskAppTrackingPermission", .callback = ignore});
    Quillstone::QSMsgOrAction update{.referenceName = "QS UpdateConversionValue", .callback = ignore};
    update.args.AddObjectKVP("newConversionValue", 0);
    QuillstoneSDK::DefineAction(std::move(update));
}
