#pragma once

#include "core/singletons/LoomSingleton.h"
#include "guilds/raids/client/RaidController.h"

// The way in to raids. It makes the controller once the player is online and in a guild and some raid is scheduled,
// and refreshes it on request. There is no timer: the guild's chat tells when a raid starts or ends.
class RaidManager : public LoomSingleton<RaidManager> {
public:
    bool IsInValidState() const;
    bool IsInGuild() const;
    bool IsRaidContentScheduled() const;
    // Whether a refresh has ever succeeded.
    bool HasValidData() const { return validData; }
    // Empty while there is no controller.
    static List<std::shared_ptr<RaidInstance>> StartedRaids();

    void RequestRefresh() { ++refreshInstanceCount; }
    void SerializeAllSaves();

    // These need the controller.
    Task<RaidError> StartRaid(std::shared_ptr<RaidModel> raidModel);
    Task<RaidError> AbandonRaid(std::shared_ptr<RaidInstance> raidInstance);
    Task<RaidError> JoinRaid(std::shared_ptr<RaidRoom> raidRoom, bool forceJoin);

    std::shared_ptr<RaidController> raidController;

private:
    void OnCreate() override;

    bool CanRaid() const { return IsInValidState() && IsInGuild() && IsRaidContentScheduled(); }
    bool HasLostGuild() const;
    Routine Initialize();
    Routine KeepFresh();

    int refreshInstanceCount = 0;
    bool validData = false;
};
