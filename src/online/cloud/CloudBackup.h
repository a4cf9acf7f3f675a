#pragma once

#include "engine/scene/Component.h"
#include "online/cloud/ConflictRules.h"

// Keeps a copy of the player's save in the cloud. Uploads go one by one, each of the newest save there is, and one that
// failed is repeated later. None takes the place of a save that holds what this game lacks, and none goes on once
// another device has taken over.
class CloudBackup : public Component {
public:
    static constexpr char kLineageKey[] = "lineage";

    // What each save keeps under that key.
    const SaveLineage& lineage() const { return lineage_; }
    void GoOnFrom(SaveLineage loadedSave);
    const SaveLineage& BeginSave();
    // Every save that is written. It waits for the cooldown of the last upload unless it has to go at once.
    void Take(std::string save, bool atOnce);

    // The cloud's save of that id holds nothing new, or was given up by choice.
    void Supersede(std::string id);
    // These two return at once for a player who is not signed in. From then on, this game is given up only by choice.
    // Returns when the cloud holds the newest save, however long that takes.
    Task<> Arrival();
    // For a player who is kept waiting: until the upload of that save has ended, or for 10 seconds. Whether it arrived.
    Task<bool> ArrivalInTime();
    // For the end of the game. Blocks for up to 2 seconds.
    void UploadLastSave();

private:
    struct Copy {
        // In each run they are numbered from 1.
        int number = 0;
        std::string save;
        AccountConflictInfo label;
    };

    void OnCreate() override;
    Routine KeepUpToDate();
    bool WaitsForCloud();
    static bool CanUpload();
    Task<bool> Upload(Copy copy);

    SaveLineage lineage_;
    Copy newest;
    int lastTried = 0, lastArrived = 0;
    double nextUpload = 0;
};
