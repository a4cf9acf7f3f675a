/*
 * Answers questions about the device through callbacks. Locale parts come from the current device
 * record, the two ids from the preferences. Only the advertising id goes through a task; the
 * others call back before they return.
 */
#include "telemetry/licensor/NativeUtils.h"

#include "engine/codec/Crypto.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "telemetry/licensor/KitComponent.h"

namespace Veltra::NativeUtils {
namespace {

std::optional<std::string> LocalePart(std::string_view name, const std::string& value) {
    if (!value.empty()) return value;
    Log(kDataTag, fmt::format("Couldn't get the device {}, make sure you are running on an Android device: "
                              "the system's locale names none",
                              name));
    return std::nullopt;
}

// The first request stores a new GUID under the key and later ones read it back, so the id lasts
// as long as the preferences do.
std::string InstallationId(std::string_view key) {
    if (!Preferences::HasKey(key)) Preferences::SetString(key, Crypto::NewGuid());
    return Preferences::GetString(key);
}

Task<void> AnswerAdvertisingId(Answer callback) {
    // Waiting a frame keeps the callback from running inside the caller's own call.
    co_await NextFrame();
    callback(InstallationId("device.advertising_id"));
}

}  // namespace

void GetLocaleCountry(const Answer& callback) {
    callback(LocalePart("country", Device::current().country));
}

void GetLocaleLanguage(const Answer& callback) {
    callback(LocalePart("language", Device::current().language));
}

void GetAdvertisingID(const Answer& callback) {
    Tasks::Launch(AnswerAdvertisingId(callback));
}

void GetDeviceID(const Answer& callback) {
    callback(InstallationId("device.id"));
}

void GetIDFV(const Answer& callback) {
    callback(std::nullopt);
}

}  // namespace Veltra::NativeUtils
