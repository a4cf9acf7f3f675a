#pragma once

#include "core/singletons/LoomSingleton.h"
#include "guilds/BlockingGuildPopup.h"

class Mission;

class RaidInstance;
struct BarrierNodeModel;
struct MissionNodeModel;

enum class GuildsRaidsInterface { GuildsMenu = 1 };

// Pending(raids)
class GuildsRaidsManager : public LoomSingleton<GuildsRaidsManager> {
public:
    void OpenRaidsMenu() {}
    bool IsContentActive(GuildsRaidsInterface screen) const { return false; }
    void SendNodeProgress(std::shared_ptr<Mission> mission, bool withBlocker) {}
    bool IsMissionLocked() const { return true; }
    bool IsLeftSideIconLocked() const { return true; }
    bool CanAccessDonationsMenu() const { return false; }
    void ShowContentInterface(GuildsRaidsInterface screen) {}
    void HideContentInterface(GuildsRaidsInterface screen) {}
    void ShowLockedRaidPopup(bool forGuilds) {}
    void CheckNotificationForRaids() {}
    void AddHeroCooldown(std::string_view heroId) {}
    std::shared_ptr<RaidInstance> RaidInstance_() const { return nullptr; }
    Ref<BlockingGuildPopup> ShowBlockingPopup(BlockinPopupReason reason, Callback action = {}) { return nullptr; }
    bool BlockGuildsAndRaids() const { return true; }
    static MissionNodeModel* FindMissionNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }
    static BarrierNodeModel* FindBarrierNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }
};
