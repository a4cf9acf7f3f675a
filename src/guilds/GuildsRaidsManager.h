#pragma once

#include "core/singletons/LoomSingleton.h"
#include "guilds/BlockingGuildPopup.h"
#include "missions/model/Mission.h"

class HeroData;

class RaidInstance;
struct BarrierNodeModel;
struct MissionNodeModel;

enum class GuildsRaidsInterface { GuildsMenu = 1 };

// Pending(raids)
class GuildsRaidsManager : public LoomSingleton<GuildsRaidsManager> {
public:
    void OpenRaidsMenu() {}
    bool IsContentActive(GuildsRaidsInterface screen) const { return false; }
    Task<bool> SendNodeProgress(std::shared_ptr<Mission> mission, bool withBlocker) { co_return false; }
    bool IsMissionLocked() const { return true; }
    bool IsLeftSideIconLocked() const { return true; }
    bool CanAccessDonationsMenu() const { return false; }
    void ShowContentInterface(GuildsRaidsInterface screen) {}
    void HideContentInterface(GuildsRaidsInterface screen) {}
    void ShowLockedRaidPopup(bool forGuilds) {}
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
    Ref<BlockingGuildPopup> ShowBlockingPopup(BlockinPopupReason reason, Callback action = {}) { return nullptr; }
    bool BlockGuildsAndRaids() const { return true; }
    static MissionNodeModel* FindMissionNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }
    static BarrierNodeModel* FindBarrierNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }

    int priceToCreateGuild = 300;
    Event<> OnHeroCooldownDone;
    Event<> OnRaidNodesRefreshed;
};
