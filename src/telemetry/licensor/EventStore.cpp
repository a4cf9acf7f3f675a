#include "telemetry/licensor/EventStore.h"

#include "engine/base/Strings.h"
#include "engine/platform/Preferences.h"
#include "telemetry/licensor/KitComponent.h"
#include "telemetry/licensor/LicensorSettings.h"

namespace Veltra {
namespace {

constexpr std::string_view kSeparator = "|?";
constexpr char kSweepsTag[] = "[VELRX Sweeps]";

}  // namespace

void EnvelopeQueue::Load() {
    events = Strings::Split(Preferences::GetString(prefsKey), kSeparator);
    events.RemoveIf([](const std::string& piece) { return piece.empty(); });
}

void EnvelopeQueue::Store() const {
    std::string text;
    for (const std::string& envelope : events) text.append(envelope).append(kSeparator);
    Preferences::SetString(prefsKey, text);
}

void EnvelopeQueue::Append(std::string envelope) {
    events.push_back(std::move(envelope));
    Store();
}

Task<std::optional<std::string>> EnvelopeQueue::Post(std::string envelope) {
    const HttpResponse reply = co_await Http::Send(JsonRequest(HttpMethod::Post, endpoint, envelope));
    if (!reply.ok()) co_return reply.error;
    if (events.Remove(envelope)) Store();
    co_return std::nullopt;
}

void EventStore::Init(std::string newPrefsKey, std::string newEndpoint) {
    prefsKey = std::move(newPrefsKey);
    endpoint = std::move(newEndpoint);
    Load();
    if (!sendLoop.running()) sendLoop = StartRoutine(SendLoop());
}

Routine EventStore::SendLoop() {
    while (true) {
        for (const std::string& envelope : List(events)) StartRoutine(Send(envelope));
        co_await Seconds(batchSendDelaySeconds);
    }
}

Routine EventStore::Send(std::string envelope) {
    if (loggingEnabled)
        Log(kDataTag, "Request sent. A receipt log should follow this message.\nEvent Body: " + envelope);
    if (const std::optional<std::string> error = co_await Post(envelope)) {
        Log(kDataTag, "Request error: " + *error);
    } else if (loggingEnabled) {
        Log(kDataTag, "Request received.");
    }
}

void SweepsEntrySender::OnCreate() {
    prefsKey = "VELRX_SWEEPS";
    Load();
}

void SweepsEntrySender::Init(bool isSandboxEnvironment) {
    initialized = true;
    endpoint = LicensorSettings::CollectorUrl(isSandboxEnvironment ? "/prod/sweepstakes-test" : "/prod/sweepstakes");
    for (const std::string& envelope : List(events)) StartRoutine(Send(envelope));
}

void SweepsEntrySender::Add(const std::string& json) {
    Append(json);
    if (initialized) StartRoutine(Send(json));
}

Routine SweepsEntrySender::Send(std::string envelope) {
    if (const std::optional<std::string> error = co_await Post(envelope)) {
        Log(kSweepsTag, "Sweepstakes entry request error: " + *error);
    } else if (loggingEnabled) {
        Log(kSweepsTag, "Sweepstakes entry received.");
    }
}

}  // namespace Veltra
