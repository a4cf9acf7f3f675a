/*
 * Gives game code one place to report to, with the methods spread over several source files by
 * subject. A typical sender fills an event record, adds an economy change where goods move, and
 * hands both to the SDK, while states and milestones take paths of their own. Many senders are
 * static and need no instance. The object itself holds only the prompt fields, the tower flags,
 * the player id and pointers to the two SDK states. The id and the pointers are set from OnCreate,
 * so code that uses them depends on start-up having run.
 */
#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "heroes/wallet/CurrencyValue.h"
#include "missions/model/MissionStateProcessor.h"
#include "publisher_sdk/IAnalytics.h"

// Names are enough here, because the methods below take these types by reference or pointer. A
// source file that looks inside one has to include its header.
class BundleModel;
class HeroData;
class MiningMission;
class Reward;
class Rule;
class SkillTreeNode;
class TrinketInstance;
class WeaponData;
struct ChestSummonInfo;
struct DonationTaskModel;
struct GuildInfo;
namespace Gravewild::Events {
struct EventModel;
struct RewardModel;
struct TaskModel;
}  // namespace Gravewild::Events
namespace Quillstone {
class QSDataState;
}
namespace TowerEvent {
// The namespace of the tower's nodes. The event record AnalyticsEvents::TowerEvent has the same
// name but is a different thing, so take care with using directives.
class Node;
}

// The enumerators' names are sent as the action text. Renaming one changes what the service
// receives, while their order does not matter to the events.
ENUM(GuildEventAction, create, modify, join, apply, leave, promote, demote, kick, claim, donate);
// These names are sent in the same way, as the action of a raid event.
ENUM(RaidsEventAction, start, claim, unlock_hero);

// Tells the publisher's services what the player does (events), has (the states "player" and "stats") and has reached
// (milestones). No operation ever fails its caller. The manager survives restarts.
class AnalyticsManager : public LoomSingleton<AnalyticsManager> {
public:
    using Change = Quillstone::IAnalytics::Change;
    using EconomyObjects = List<Quillstone::EconomyChange::Item>;
    using Rewards = List<std::shared_ptr<Reward>>;
    // Spendings are negative, except where a parameter is called a cost.
    using Currencies = List<CurrencyValue>;
    using OptionalCost = std::optional<CurrencyValue>;

    bool ResetBehaviour() override { return false; }

    // Economy changes (AnalyticsEconomy.cpp). Lists are summed by tag or id.
    static void AddEconomyObjectToList(EconomyObjects& o_economyObjects, std::string_view i_type,
                                       std::string_view i_name, int64_t i_valueChange);
    // Null rewards are skipped. Amounts are added up with their fractions and cut to whole numbers
    // at the end.
    static void AddEconomyObjectsToList(EconomyObjects& o_economyObjects, const Rewards& i_fromRewards);
    // With i_isSubstracting the amounts are costs given as positive numbers: 20 is listed as -20.
    // Without it the signs stay as they come.
    static void AddEconomyObjectsToList(EconomyObjects& o_economyObjects, const Currencies& i_fromCurrency,
                                        bool i_isSubstracting);
    // A reward of 100 with a cost of 20 is listed as 100 and -20. Pass the cost as positive,
    // because this overload turns its sign.
    static Change CreateEconomyChange(const Rewards& i_fromRewards, const Currencies& i_withCost = {});
    // Takes gains and spendings in one list and leaves the signs alone, so here a price of 20 has
    // to be passed as -20.
    static Change CreateEconomyChange(const Currencies& i_currencyList);
    // Nothing without a reward.
    static Change CreateEconomyChange(const Reward* i_reward, const OptionalCost& i_withCost = {});

    // Shops, summons and adverts (AnalyticsEconomy.cpp).
    void SendMarketPurchaseEvent(std::string_view _page, const OptionalCost& currencyValue, int _position,
                                 const Reward* reward);
    // The mine type becomes part of the page name: "gold" is sent as "gold_speedup".
    void SendMineSpeedupEvent(std::string_view mineType, int64_t sugarloafs);
    // Here the type itself is the page name, with nothing added to it.
    void SendHeroCooldownSpeedupEvent(std::string_view type, int64_t sugarloafs);
    // The cost comes before the slot number. Both are integers, so swapped arguments would compile
    // and report a wrong price.
    void SendRuleSlotPurchasedWithSugarloafsEvent(int64_t i_slotCost, int i_slotNumber);
    // First the nuggets gained, then the sugarloafs spent, both as positive numbers. Their types
    // are equal, so the compiler cannot notice a swap.
    void SendNuggetsPurchasedWithSugarloafs(int64_t nuggetsNumber, int64_t sugarloafsSpent);
    void SendNuggetsGeneratedEvent(int _nbNuggets);
    // Static, so that its address is the same for each copy of the manager. OnCreate relies on
    // this when one copy takes off the subscription that another one made.
    static void OnItemsSummonedCB(const ChestSummonInfo& i_chestInfo);
    static void SendBundleTriggeredEvent(const BundleModel& bundle);
    static void SendBundleButtonShownEvent(const BundleModel& bundle);
    static void SendBundlePopupShownEvent(const BundleModel& bundle, bool autoShown);
    static void SendAdFillEvent(bool _fill, std::string_view _placement);

    // Missions, mines and the tournament (AnalyticsBattles.cpp).
    void SendMissionStartEvent(const Mission& i_mission, const HeroesManager* i_activeHeroManager);
    void SendMissionEndEvent(MissionStateProcessor::MissionEndCondition i_type, const Mission& i_mission,
                             const HeroesManager* i_activeHeroManager);
    void MissionUnlockedEvent(std::string_view missionId, bool hardMode);
    void SendTaskProgressionEvent(const Mission& i_mission, const Reward& reward);
    static void SendMineStartEvent(const MiningMission& mission);
    static void SendMineEndEvent(const MiningMission& mission, bool skipped, const Rewards& rewards);
    void SendCRUXSelectLeagueEvent(int selectedLeague);
    void SendCRUXStartRoundEvent();
    void SendCRUXSpendTicketEvent(bool sugarloafsPurchase, int64_t nbSugarloafs);
    void SendCRUXUpgradeBonusEvent(const Currencies& upgradeCost);
    void SendCRUXCheckLeaderboardEvent();
    // Several neighbouring parameters share a type, above all the scores, so check their order at
    // the call: the compiler accepts a mix-up.
    void SendCRUXEndRoundEvent(int64_t totalScore, int bossKills, int zombiekills, int64_t zombieScore,
                               int64_t heroScore, int64_t weaponScore, int64_t killScore, int abilitiesUsed,
                               int timesTapped, bool byTimer, const Currencies& bonuses);

    // Towers (AnalyticsTowers.cpp). A tower is silent until a tower manager is initialised, and once it has expired.
    bool CanSendEvents(std::string_view _name) const;
    void OnTowerManagerInitialized();
    // The tower's id comes before its name here and in the tower methods below. Both are texts, so
    // nothing but the order tells them apart.
    void TrackTowerMissionStart(const TowerEvent::Node* missionNode, std::string_view activeTowerId,
                                std::string_view _towerName);
    void TrackTowerMissionBail(const TowerEvent::Node* missionNode, std::string_view activeTowerId,
                               std::string_view _towerName);
    void TrackTowerMissionFinished(const TowerEvent::Node* missionNode, std::string_view activeTowerId,
                                   std::string_view _towerName);
    void TrackTowerBarrierStart(const TowerEvent::Node* barrierNode, std::string_view activeTowerId,
                                std::string_view _towerName);
    void TrackTowerBarrierSkipped(const TowerEvent::Node* barrierNode, std::string_view activeTowerId,
                                  std::string_view _towerName);
    void TrackTowerBarrierFinished(const TowerEvent::Node* barrierNode, std::string_view activeTowerId,
                                   std::string_view _towerName);
    void TrackTowerRewardClaim(const TowerEvent::Node* rewardNode, std::string_view activeTowerId,
                               std::string_view _towerName);
    void OnTowerExpired(const std::string& activeTowerId, const std::string& _towerName);
    void OnTowerCompleted(std::string_view activeTowerId, std::string_view _towerName);

    // Guilds, raids and live events (AnalyticsLiveOps.cpp).
    void TrackGuildsCreateEdit(const GuildInfo* guildInfo, GuildEventAction action);
    // Takes three texts and an action: the guild first, then the player, then the new rank, which
    // is sent as title.
    void TrackGuildsPlayerRank(std::string_view guildId, GuildEventAction action, std::string_view userId,
                               std::string_view newRank);
    void TrackGuildsPlayerActions(std::string_view guildId, GuildEventAction action);
    // Sends nothing when taskModel is null. The amount is passed as positive and reported as a
    // gain.
    void TrackGuildDonationItem(std::string_view guildId, GuildEventAction action, const DonationTaskModel* taskModel,
                                int64_t donationAmount);
    // Sends nothing when the reward is null.
    void TrackGuildClaimItem(std::string_view guildId, GuildEventAction action, const Reward* reward, int reqXp);
    void TrackRaidsActions(std::string_view raidId, RaidsEventAction action);
    void SendDefensiveFlowEvent(std::string_view message);
    // The page type is worked out from the id, so an id of another shape changes how the page is
    // classed.
    void OpenPageEvent(std::string_view eventId);
    void EventDiscovered(const Gravewild::Events::EventModel& i_eventDescriptor);
    // The task is reported as its kind, followed by those of its two values that are not empty,
    // joined by underscores.
    void EventTaskClaimed(const Gravewild::Events::TaskModel& i_taskDescriptor);
    // The reward must be an element of the event's own reward list, because its tier is found by
    // address.
    void EventRewardClaimed(const Gravewild::Events::EventModel& i_eventDescriptor,
                            const Gravewild::Events::RewardModel& i_rewardClaimed);
    // Pass the cost as a positive number. It is reported only if there is a reward too.
    static void SendWheelSpinEvent(std::string_view costType, const Reward* reward,
                                   const OptionalCost& currencyValue = {});
    // A null reward is allowed: the kill is still sent, with an empty economy change.
    static void SendPigeonKillEvent(const Reward* reward);

    // Heroes, gear and rules (AnalyticsCollection.cpp).
    static void SendSkillUnlockEvent(const SkillTreeNode& skill);
    static void SendSkillUpgradeEvent(const SkillTreeNode& skill);
    static void SendSkillTreeResetEvent(const HeroData& heroData);
    // The currency list is a pointer so that it can be left out, and the last three parameters can
    // be dropped together by callers that have nothing to say there.
    static void SendModifyItem(std::string_view _item_id, std::string_view _item_type, std::string_view _rarity,
                               std::string_view _action, int _to_level, int _to_stars,
                               const Currencies* i_currencyList = nullptr, int _allocated_nuggets = 0,
                               std::optional<std::string> _replacement = {});
    static void SendHeroObtainEvent(const HeroData& hero);
    static void SendHeroEvolveEvent(const HeroData& hero, int toStars, const Currencies& i_currencyList);
    static void SendWeaponObtainEvent(const WeaponData& weapon);
    static void SendWeaponUpgradeEvent(const WeaponData& weapon, int toLevel, int toStars,
                                       const Currencies& i_currencyList);
    static void SendWeaponEvolveEvent(const WeaponData& weapon, int toLevel, int toStars,
                                      const Currencies& i_currencyList);
    static void SendWeaponScrapEvent(const WeaponData& weapon, const Currencies& i_currencyList);
    static void SendTrinketObtainEvent(const TrinketInstance& trinket);
    static void SendTrinketUpgradeEvent(const TrinketInstance& trinket, int toLevel, int toStars,
                                        const Currencies& i_currencyList);
    static void SendTrinketEvolveEvent(const TrinketInstance& trinket, int toLevel, int toStars,
                                       const Currencies& i_currencyList);
    static void SendTrinketScrapEvent(const TrinketInstance& trinket, const Currencies& i_currencyList);
    static void SendRuleObtainEvent(const Rule& rule, const Currencies& i_currencyList);
    static void SendRuleUpgradeEvent(const Rule& rule, const Currencies& i_currencyList);
    static void SendRuleAddNuggetsEvent(const Rule& rule, const Currencies& i_currencyList);
    static void SendRuleShuffleEvent(const Rule& oldRule, const Rule& newRule, const Currencies& i_currencyList);
    static void SendFindNewRuleEvent(const Rule& rule, int64_t nuggetsCost);
    static void SendReshuffleRule(const Rule& rule, std::string_view currencyId, int64_t cost) {}

    // The two states (AnalyticsStates.cpp).
    void UpdatePlayerStateAttribute(std::string_view attributeName, Value value);
    void UpdateStatsStateAttribute(std::string_view attributeName, Value value);
    void UpdateCurrencyAmount(std::string_view currencyName);
    void UpdateWeaponStatus();
    void UpdateTrinketStatus();
    void UpdateMissionStatus();
    void UpdateHeroesStatus();
    void UpdateRulesStatus();
    // This and UpdateUserGuildId only choose the attribute's name. The writing is left to
    // UpdatePlayerStateAttribute, so its conditions hold for them too.
    void SendPlayerStatusFlag(bool flag) { UpdatePlayerStateAttribute("player_status_flag", flag); }
    void UpdateUserGuildId(std::string_view guildId) { UpdatePlayerStateAttribute("guild_id", guildId); }
    void UpdateFirebaseId(std::string_view i_userId);
    void UpdateGPUInfo();
    void UpdateMemoryInfo();
    void UpdateTimeSinceInstall() {}

    // Milestones, start-up and prompts. A name that the attribution service does not know is ignored.
    void SendAdjustEvent(std::string_view eventName);
    void SendLegalScreenShownEvent();
    void SendLegalAcceptTapToContinueConsentEvent();
    // The type groups the steps and the step is the milestone's name. No number is sent with it,
    // so the level is 0.
    void SendTutorialStep(std::string_view ftueType, std::string_view step);
    // Goes the same way as SendTutorialStep, so only the type that is passed keeps the two apart
    // at the service.
    void SendTutorialHardModeStep(std::string_view type, std::string_view step);
    // The number comes first here and is sent as the milestone's level, under a fixed type.
    void SendFTUETaskStep(int step, std::string_view stepName);
    static void SendLeanplumStartedEvent(bool _success);
    static void SendCloudFlowEvent(std::string_view cloudFlowMessage);
    // Hears of every event that leaves: the place for a breakpoint.
    static void LogEvent(const Quillstone::TrackedEvent& event) {}

    // Notes, once in a save's life, that the player has come far enough to be asked for a rating.
    void CheckForRateGamePrompt();
    // Does not look at rateGamePromptShown. Call CheckForRateGamePrompt to keep the event from
    // being sent again.
    void SendRateGameEvent(const Mission& mission);
    void CheckForIDFAPopup();
    void CheckTrackingPopup() {}
    void TrackingPopupAccepted() { trackingPopupAccepted = true; }
    // Adds one to the count and notes the current time, and leaves trackingPopupAccepted as it is.
    void TrackingPopupRejected();

    // These are saved.
    bool rateGamePromptShown = false;
    bool trackingPopupAccepted = false;
    // Raised by TrackingPopupRejected and not by TrackingPopupAccepted, so it counts refusals and
    // not showings.
    int trackingPopupShownNbTimes = 0;
    DateTime trackingPopupLastShown;

private:
    // Declared here and used only by reference below, so their definitions can stay with the
    // source files that need them.
    struct TowerStep;
    struct GearTally;

    void OnCreate() override;
    // Runs for the surviving instance only. If a step in it throws, the steps after it are skipped
    // and their pointers stay null.
    void InitTrackingSDK();
    void TrackTowerNode(const TowerEvent::Node* node, std::string_view towerId, std::string_view towerName,
                        const TowerStep& step) const;
    void WriteGearStatus(std::string_view kind, const GearTally& tally);

    bool canSendTobEvents = false;
    bool canSendToDEvents = false;
    // Empty until the SDK reports that the device is registered.
    std::string _userID;
    // Points to an object that belongs to the SDK, so it must not be deleted here. It is null
    // before InitTrackingSDK has run, and so is statsStateStore.
    Quillstone::QSDataState* playerStateStore = nullptr;
    Quillstone::QSDataState* statsStateStore = nullptr;
};
