#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "heroes/wallet/CurrencyValue.h"
#include "missions/model/MissionStateProcessor.h"
#include "publisher_sdk/IAnalytics.h"

class MiningMission;
class Reward;
class Mission;
class HeroData;
class SkillTreeNode;
class TrinketInstance;
class WeaponData;
namespace TowerEvent {
class Node;
}

// Pending(analytics)
class AnalyticsManager : public LoomSingleton<AnalyticsManager> {
public:
    void UpdateGPUInfo() {}
    void UpdateMemoryInfo() {}
    void CheckForIDFAPopup() {}
    void SendTutorialStep(std::string_view step, std::string_view ftueType) {}
    void SendMissionStartEvent(const Mission& mission, HeroesManager* heroes) {}
    void UpdateMissionStatus() {}
    void SendMissionEndEvent(MissionStateProcessor::MissionEndCondition condition, const Mission& mission,
                             HeroesManager* heroes) {}
    void MissionUnlockedEvent(std::string_view missionId, bool hard) {}
    void SendMineStartEvent(const MiningMission& mission) {}
    void SendMineEndEvent(const MiningMission& mission, bool isSkipped, const List<std::shared_ptr<Reward>>& rewards) {}
    void SendMineSpeedupEvent(std::string_view kind, int64_t amount) {}
    void TrackTowerMissionStart(const TowerEvent::Node* node, int towerId, std::string_view towerName) {}
    void TrackTowerBarrierStart(const TowerEvent::Node* node, int towerId, std::string_view towerName) {}
    void TrackTowerBarrierSkipped(const TowerEvent::Node* node, int towerId, std::string_view towerName) {}
    void SendNuggetsGeneratedEvent(int amount) {}
    void SendTaskProgressionEvent(const Mission& mission, const Reward& reward) {}
    bool ResetBehaviour() override { return false; }

    static void LogEvent(const Quillstone::TrackedEvent& event) {}
    static void SendLeanplumStartedEvent(bool success) {}
    static Quillstone::IAnalytics::Change CreateEconomyChange(const Reward* reward) { return {}; }
    static void SendAdFillEvent(bool filled, std::string_view placement) {}
    void SendLegalScreenShownEvent() {}
    void SendLegalAcceptTapToContinueConsentEvent() {}
    void SendAdjustEvent(std::string_view eventName) {}
    void SendDefensiveFlowEvent(std::string_view message) {}
    void SendHeroObtainEvent(const HeroData& hero) {}
    void SendHeroEvolveEvent(const HeroData& hero, int toStars, const List<CurrencyValue>& currencies) {}
    void SendWeaponObtainEvent(const WeaponData& weapon) {}
    void UpdateCurrencyAmount(std::string_view currencyName) {}
    void SendSkillUpgradeEvent(const SkillTreeNode& node) {}
    void SendSkillUnlockEvent(const SkillTreeNode& node) {}
    void UpdateRulesStatus() {}
    void UpdateHeroesStatus() {}
    void UpdateWeaponStatus() {}
    void UpdateTrinketStatus() {}

    bool rateGamePromptShown = false;
    bool trackingPopupAccepted = false;
    int trackingPopupShownNbTimes = 0;
    DateTime trackingPopupLastShown;

    void SendWeaponUpgradeEvent(const WeaponData& weapon, int toLevel, int toStars, const List<CurrencyValue>& paid) {}
    void SendWeaponEvolveEvent(const WeaponData& weapon, int toLevel, int toStars, const List<CurrencyValue>& paid) {}
    void SendWeaponScrapEvent(const WeaponData& weapon, const List<CurrencyValue>& credited) {}
    void SendTrinketObtainEvent(const TrinketInstance& trinket) {}
    void SendTrinketUpgradeEvent(const TrinketInstance& trinket, int toLevel, int toStars,
                                 const List<CurrencyValue>& paid) {}
    void SendTrinketEvolveEvent(const TrinketInstance& trinket, int toLevel, int toStars,
                                const List<CurrencyValue>& paid) {}
    void SendTrinketScrapEvent(const TrinketInstance& trinket, const List<CurrencyValue>& credited) {}

private:
    void OnCreate() override;
};
