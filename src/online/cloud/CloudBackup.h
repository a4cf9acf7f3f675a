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

    // For each sign-in, before its save is looked at. What comes from now on goes into that hosted user's cloud alone.
    void UseCloudOf(std::string user);
    // The cloud's save of that id holds nothing new, or was given up by choice.
    void Supersede(std::string id);
    // Returns when the cloud holds the newest save, or as soon as the player is signed out. From then on, this game is
    // given up only by choice.
    Task<> Arrival();
    // The same for a player who is kept waiting: no longer than that save's upload takes, and for at most 10 seconds.
    // Whether all is well, with or without a cloud.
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
    static bool CanUpload();
    Task<bool> Upload(Copy copy);
    void DoWithoutCloud(int save);

    SaveLineage lineage_;
    Copy newest;
    int lastTried = 0, lastArrived = 0;
    // The last save that holds something which the cloud was not waited for.
    int lastUnshared = 0;
    double nextUpload = 0;
};
