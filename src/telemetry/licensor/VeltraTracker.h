#pragma once

#include <string_view>

// Pending(licensor)
class VeltraTracker {
public:
    void Initialize(std::string_view playerId) {}
};
