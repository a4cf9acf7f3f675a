#pragma once

#include <string>

#include "engine/platform/Preferences.h"
#include "engine/scene/Delegate.h"

namespace Quillstone {

// One of the player's consents, kept in the preference store.
class Consent {
public:
    explicit Consent(const char* key) : key(key) {}

    bool given() const { return Preferences::GetInt(key) != 0; }
    void Set(bool isGiven) {
        if (isGiven != given()) Preferences::SetInt(key, isGiven);
        if (isGiven) std::exchange(waiting, {})();
    }
    // Runs the handler once: now, or when the consent is given.
    void OnGiven(Callback handler) { given() ? handler() : waiting.Add(std::move(handler)); }

private:
    const char* key;
    Event<> waiting;
};

namespace ConsentHelper {
inline Consent Data("qs.data");
}

}  // namespace Quillstone
