#pragma once

#include "online/hosted/HostedRecords.h"

// The summary of one save: what the conflict rules compare, the conflict popup shows, and the cloud file carries as its
// metadata. A text without a value is empty.
struct AccountConflictInfo {
    // The game only ever writes the first.
    static constexpr int kNormal = 0, kPlayerDecides = 1, kCloudWins = 2;

    static AccountConflictInfo FromLocal(int64_t i_timestamp);
    static AccountConflictInfo FromStorageMetadata(const Hosted::FileMetadata& i_metadata);
    Hosted::CustomMetadata ToDictionary() const;

    std::string playerId, saveTs, timePlayed, currentMission, currentStage, qsdid, device, version, name, saveId;
    int priority = kNormal;
};
