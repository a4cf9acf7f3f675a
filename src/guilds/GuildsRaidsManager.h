#pragma once

#include "core/singletons/LoomSingleton.h"
#include "guilds/BlockingGuildPopup.h"
#include "missions/model/Mission.h"

class HeroData;
class IGenericInterface;

class RaidInstance;
struct BarrierNodeModel;
struct MissionNodeModel;

ENUM(GuildsRaidsInterface, GuildsMenu = 1, RaidsMenu, RaidDetails, RaidGraphMenu, GuildsLeaderboard);

// The hub of the guild and raid screens. It makes and shows them, makes their server calls behind the one blocking
// popup, and keeps what outlasts them: the chat's messages and the badges.
class GuildsRaidsManager : public LoomSingleton<GuildsRaidsManager> {
public:
    struct InterfaceStruct {
        FIELDS(type, obj)

        GuildsRaidsInterface type = GuildsRaidsInterface::GuildsMenu;
        Ref<GameObject> obj;
    };

    // The gate (GuildsRaidsManager.cpp).
    bool BlockGuildsAndRaids() const { return blockGuildsAndRaids; }
    bool IsMissionLocked() const;
    bool IsLeftSideIconLocked() const;
    // The name of the city that opens guilds and raids.
    std::string RaidLockedMission() const;

    // Screens and popups (GuildsRaidsManager.cpp). A screen is made when it is first shown.
    void ShowContentInterface(GuildsRaidsInterface type);
    void HideContentInterface(GuildsRaidsInterface type);
    void HideAllContentInterfaces();
    bool IsContentActive(GuildsRaidsInterface type) const;
    // Takes over the popup if it is open.
    Ref<BlockingGuildPopup> ShowBlockingPopup(BlockinPopupReason reason, Callback function = {});
    // Ends a wait with the outcome of a guild or raid call: closes the popup on NoError, and else shows the error.
    template <class Error>
    bool FinishWaiting(Error outcome) {
        return FinishWaiting(static_cast<BlockinPopupReason>(outcome));
    }
    bool FinishWaiting(BlockinPopupReason outcome);
    void ShowLockedRaidPopup(bool isGuild);

    bool CanAccessDonationsMenu() const { return false; }

    bool SomethingToClaimRaids() const { return somethingToClaimRaids; }

    // Pending(raids)
    void OpenRaidsMenu() {}
    Task<bool> SendNodeProgress(std::shared_ptr<Mission> mission, bool withBlocker) { co_return false; }
    void CheckNotificationForRaids() {}
    void SendAllNodeProgress() {}
    static Mission::OfflineProgressionInfo GetCurrentProgress(const Mission& mission);
    Routine IsDataConsistentOnServer() { co_return; }
    void CheckForConsistentDataOnLocal() {}
    bool IsHeroInCooldown(std::string_view heroId) const { return false; }
    int64_t GetHeroCooldownTime(std::string_view heroId) const { return -1; }
    void RemoveHeroCooldown(std::string_view heroId) {}
    void ShowHeroCooldownPopup(HeroData& hero) {}
    void AddHeroCooldown(std::string_view heroId) {}
    std::shared_ptr<RaidInstance> RaidInstance_() const { return nullptr; }
    static MissionNodeModel* FindMissionNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }
    static BarrierNodeModel* FindBarrierNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }

    FIELDS(interfaceObjectList, blockingPopupObject, lockedRaidPopup)

    Event<> OnHeroCooldownDone;
    Event<> OnRaidNodesRefreshed;

    int guildMembers = 24;
    int priceToCreateGuild = 300;
    int minimumGuildNameCharacters = 3;

private:
    void OnStart() override;
    void OnDestroy() override;
    IGenericInterface* InstantiateInterface(const GameObject& screenTemplate, GuildsRaidsInterface type);

    // Pending(raids): the raid half's listeners.
    void StartRaids() {}
    void StopRaids() {}

    std::string lockedMission = "Miss_GuildRaid";
    std::string leftSideIconLockedMission = "Miss_PvE_08_NewOrleans";
    bool blockGuildsAndRaids = true;

    List<InterfaceStruct> interfaceObjectList;
    OrderedMap<GuildsRaidsInterface, IGenericInterface*> interfaceInstances;
    Ref<GameObject> blockingPopupObject;
    Ref<BlockingGuildPopup> blockingPopup;

    bool somethingToClaimRaids = false;
    Ref<GameObject> lockedRaidPopup;
};
