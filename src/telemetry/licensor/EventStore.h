#pragma once

#include "engine/scene/Component.h"

namespace Veltra {

// Envelopes that wait in the preference store until the collector has taken them.
class EnvelopeQueue : public Component {
public:
    bool loggingEnabled = false;

protected:
    void Load();
    void Append(std::string envelope);
    // Answers the error, or nothing once the envelope has left the queue.
    Task<std::optional<std::string>> Post(std::string envelope);

    std::string prefsKey;
    std::string endpoint;
    List<std::string> events;

private:
    void Store() const;
};

// The queue of ordinary events. All that it holds is posted every 30 seconds.
class EventStore : public EnvelopeQueue {
public:
    void Init(std::string prefsKey, std::string endpoint);
    void Add(std::string json) { Append(std::move(json)); }

private:
    Routine SendLoop();
    Routine Send(std::string envelope);

    float batchSendDelaySeconds = 30;
    RoutineHandle sendLoop;
};

// The queue of sweepstakes entries. Each is posted once, and again only by the next Init.
class SweepsEntrySender : public EnvelopeQueue {
public:
    void Init(bool isSandboxEnvironment);
    void Add(const std::string& json);

private:
    void OnCreate() override;

    Routine Send(std::string envelope);

    bool initialized = false;
};

}  // namespace Veltra
