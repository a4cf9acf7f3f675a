#pragma once

// Pending(online)
class RecurrentDataModel {
public:
    bool IsExpired() const { return false; }
};
