#pragma once

#include <string>

#include "engine/platform/Preferences.h"

namespace Quillstone {

// One of the player's consents, kept in the preference store.
class Consent {
public:
    constexpr explicit Consent(const char* key) : key(key) {}

    bool given() const { return Preferences::GetInt(key) != 0; }
    void Set(bool isGiven) const {
        if (isGiven != given()) Preferences::SetInt(key, isGiven);
    }

private:
    const char* key;
};

namespace ConsentHelper {
inline constexpr Consent Data("qs.data");
}

}  // namespace Quillstone
