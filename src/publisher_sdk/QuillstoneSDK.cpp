#include "publisher_sdk/QuillstoneSDK.h"

#include "engine/codec/Crypto.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "engine/scene/Engine.h"
#include "publisher_sdk/AdjustTracker.h"
#include "publisher_sdk/LocalRecord.h"

namespace {

constexpr std::string_view kDeviceIdKey = "qs.qsdid";
constexpr std::string_view kFolderKey = "qs.folder";

std::optional<QuillstoneSDK> sharedSdk;
Quillstone::Once<Quillstone::Attribution> installAttribution;

void ForgetSdk() {
    sharedSdk.reset();
    installAttribution = {};
}

}  // namespace

ON_ENGINE_RESET(ForgetSdk)

QuillstoneSDK& QuillstoneSDK::Instance() {
    return sharedSdk ? *sharedSdk : sharedSdk.emplace();
}

void QuillstoneSDK::Initialize() {
    if (Ready().completed()) return;
    Instance().RegisterDevice();
    Ready().Complete();
    LeanplumInitialized().Complete(true);
    installAttribution.Complete();
}

QuillstoneSDK::Configuration QuillstoneSDK::AppConfig() {
    return {.qsGameName = Platform::kAppName};
}

bool QuillstoneSDK::IsTestDevice() {
    return Settings::Get("test_device") == "true";
}

bool QuillstoneSDK::SandboxMode() {
    return Settings::Get("sandbox_mode") == "true";
}

void QuillstoneSDK::RegisterDevice() {
    // A copy of the data folder is another device. As the same one, neither game would hear that the other plays on.
    const std::string folder = std::to_string(Files::NumberOf(Platform::dataFolder()));
    std::string id = Preferences::GetString(kDeviceIdKey);
    if (id.empty() || Preferences::GetString(kFolderKey, folder) != folder)
        Preferences::SetString(kDeviceIdKey, id = Crypto::NewGuid());
    Preferences::SetString(kFolderKey, folder);
    Quillstone::QSDataState& device = states.GetState("device");
    device.Set("device_qsdid", id);
    device.Set("device_model", Device::current().model);
}

void QuillstoneSDK::SetUserId(std::string_view id) {
    States().GetState("user").Set("user_id", id);
}

void QuillstoneSDK::DefineAction(Quillstone::QSMsgOrAction definition) {
    const std::string name = definition.referenceName;
    if (!name.empty()) Instance().actions[name] = std::move(definition);
}

void QuillstoneSDK::TriggerAction(std::string_view referenceName, const Value& arguments) {
    const Quillstone::QSMsgOrAction& action = Instance().actions.At(referenceName);
    Value merged = action.args.defaults;
    for (const auto& [name, value] : arguments.entries()) merged.Set(name, value);
    action.callback(merged);
}

void QuillstoneSDK::EnablePush() {
    LeanplumInitialized().OnTrue([] { LocalRecord::Write("messaging", "push_showdialog"); });
}

std::string Quillstone::QSDeviceInfo::countryCode() {
    return Device::current().country;
}

Quillstone::Once<Quillstone::Attribution>& Quillstone::AdjustTracker::Result() {
    return installAttribution;
}
