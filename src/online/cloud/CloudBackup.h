#pragma once

#include "engine/scene/Component.h"
#include "online/cloud/ConflictRules.h"

// Keeps a copy of the player's save in the cloud. Uploads go one by one, each of the newest save there is, and one that
// failed is repeated later. None goes on once another device has taken over.
class CloudBackup : public Component {
public:
    static constexpr char kSharedSaveKey[] = "sharedSave";

    // Every save that is written. It waits for the cooldown of the last upload unless it has to go at once.
    void Take(std::string save, bool atOnce);

    // These two return at once for a player who is not signed in.
    // Returns when the cloud holds the newest save, however long that takes.
    Task<> Arrival();
    // For a player who is kept waiting: until the upload of that save has ended, or for 10 seconds. Whether it arrived.
    Task<bool> ArrivalInTime();
    // For the end of the game's frames. Blocks for up to 2 seconds.
    void UploadLastSave();

    // Kept in the save, under that key.
    SharedSave shared;

private:
    void OnCreate() override;
    Routine KeepUpToDate();
    static bool CanUpload();
    static Task<bool> Upload(std::string save, int64_t saveTs);

    RoutineHandle uploads;
    std::string newestSave;
    // Saves are numbered from 1 in each run.
    int newest = 0, lastTried = 0, lastArrived = 0;
    // By the server's clock. 0 lets the next upload begin.
    int64_t lastUploadTs = 0;
};
