#pragma once

#include "core/singletons/LoomSingleton.h"
#include "guilds/BlockingGuildPopup.h"
#include "guilds/donations/DonationModel.h"
#include "guilds/model/GuildError.h"
#include "guilds/model/GuildRecords.h"
#include "guilds/raids/model/NodeOfflineProgress.h"
#include "guilds/raids/model/RaidScore.h"
#include "missions/model/Mission.h"
#include "online/realtime/ChatMessage.h"

class GuildChatItem;
class GuildManager;
class HeroData;
class IGenericInterface;

class MiningMission;
class RaidInstance;
class RaidModel;
class RaidRoom;
enum class RaidError;
struct BarrierNodeModel;
struct MissionNodeModel;
struct NodeInfo;
struct NodeModelBase;
struct PlayerGraphState;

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
    // Whether the login's status bars guilds and raids.
    static bool PlayerStatus();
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
    // For the letter that a popup promises: the refresh loop asks hourly, and ignores a request soon after its last.
    void FetchInbox();

    // Membership and boards (GuildsRaidsManagerFlows.cpp). Each waits behind the blocking popup, and fails into it.
    Task<bool> WaitFor(Task<GuildError> call, Callback onSuccess = {}, Callback onFailure = {});
    void LeaveGuild();
    void PromotePlayer(const std::string& memberId, MemberRankEnum currentRank);
    void DemotePlayer(const std::string& memberId, MemberRankEnum currentRank);
    void KickPlayer(const std::string& memberId);
    // Applies, if the guild is closed.
    void JoinGuild(const std::string& guildId);
    void AcceptPlayerInGuild(const std::string& memberId);
    void RejectPlayerInGuild(const std::string& memberId);
    void SearchGuilds(const std::string& text);
    void FindRecomendedGuild(const std::string& locale);
    Task<bool> CreateGuild(GuildParameters parameters);
    Task<bool> EditGuild(GuildParameters parameters);
    void GetLeaderboardGlobal(const std::string& cursor);
    void GetLeaderboardLocal(const std::string& cursor);
    void ShowGuildDetail(const std::string& guildId, int rank);
    void ShowContestEnd();
    // Null to found one.
    void CreateEditGuild(const Guild* guild);
    void InstantiateLeaveGuildPopup();
    void PopulateHomeSubmenuContent();
    // If not, it says so and closes the guild's menu.
    bool PlayerStillInGuild();

    // Donations (GuildsRaidsManagerDonations.cpp).
    bool CanAccessDonationsMenu() const {
        return donationsUIData.donationModel && donationsUIData.latestRetrievedDonationState;
    }
    void DonateItem(const DonationTaskModel& task, int64_t amount);
    void ClaimReward(const DonationRewardModel& rewardModel);
    void CheckForDonationsNotification(const Donations::DonationStateResponse* state);

    // Chat (GuildsRaidsManagerChat.cpp).
    void OnChatMessageReceived(const GvOnline::ChatMessage& message);
    void SetSomethingToClaimChat(bool value) { somethingToClaimChat = value; }
    bool IsChatLoading() const { return heldMessages.has_value(); }

    bool SomethingToClaimHome() const { return somethingToClaimHome; }
    bool SomethingToClaimChat() const { return somethingToClaimChat; }
    bool SomethingToClaimDonations() const { return somethingToClaimDonations; }
    // Asked anew each time, as squads finish and stall while nothing else changes.
    static bool SomethingToClaimRaids();

    // The raid on screen, which the raid screens choose. There is a model also for a raid that is not running.
    const std::shared_ptr<RaidInstance>& RaidInstance_() const { return raidInstance; }
    const std::shared_ptr<RaidModel>& RaidModel_() const { return raidModel; }
    const std::shared_ptr<RaidRoom>& RaidRoom_() const { return raidRoom; }
    void SetRaidInstance(std::shared_ptr<RaidInstance> raid) { raidInstance = std::move(raid); }
    void SetRaidModel(std::shared_ptr<RaidModel> model) { raidModel = std::move(model); }
    void SetRaidRoom(std::shared_ptr<RaidRoom> room) { raidRoom = std::move(room); }

    // Raids (raids/hub/GuildsRaidsManagerRaids.cpp).
    void OpenRaidsMenu();
    // False unless the player is in a team of a running raid.
    bool OpenRaidGraphDirectly();
    void StartRaid();
    Task<bool> StartRaidTask();
    Task<bool> JoinRaid();
    Task<bool> GetRaidLeaderboard();
    // From 0 to 1, over all teams.
    static float GetRaidCompletion(const RaidInstance* raid);

    // The raids' popups (raids/hub/GuildsRaidsManagerPopups.cpp).
    void ShowStartRaidPopup();
    void ShowTutorialRaidPopup();
    void ShowRewardsRaidPopup(const RaidModel& raid);
    void ShowEndRaidPopup(std::shared_ptr<RaidInstance> raid);
    void ShowRaidMissionDetailPopup(std::string_view missionId, const NodeInfo& nodeInfo);
    void ShowRaidMiningDetailPopup(std::string_view missionId, const NodeInfo& nodeInfo);
    void ShowRaidNodeCompletePopup();
    void ShowHeroCooldownPopup(HeroData& hero);

    // Nodes (raids/hub/GuildsRaidsManagerNodes.cpp). These go by the started raid that holds the mission or supply run,
    // whichever raid is on screen, and show their own errors.
    static std::shared_ptr<RaidInstance> RaidHolding(std::string_view missionId);
    static const MissionNodeModel* FindMissionNode(std::string_view missionId, const RaidInstance& raid);
    static const BarrierNodeModel* FindBarrierNode(std::string_view missionId, const RaidInstance& raid);
    static const NodeModelBase* FindRaidNode(std::string_view missionId, const RaidInstance& raid);
    Task<bool> StartRaidNode(std::string missionId, NodeOfflineProgress progress);
    Task<bool> CompleteRaidNode(std::string missionId, int progress, RaidScoreKind kind);
    Task<bool> BailRaidNode(std::string missionId);
    static Mission::OfflineProgressionInfo GetCurrentProgress(const Mission& mission);
    static NodeOfflineProgress NodeProgressOf(Mission& mission);
    static NodeOfflineProgress NodeProgressOf(const MiningMission& supplyRun, DateTime start);
    Task<bool> SendNodeProgress(std::shared_ptr<Mission> mission, bool withBlocker);
    Task<bool> SendNodeProgress(std::shared_ptr<MiningMission> mine, bool withBlocker);
    void SendAllNodeProgress();
    // In the room on screen: gives up a node that only the server has the player in, or that only the device has.
    Routine IsDataConsistentOnServer();
    void CheckForConsistentDataOnLocal();

    // Resting heroes (raids/hub/GuildsRaidsManagerCooldowns.cpp). The times are binary dates, or -1.
    void AddHeroCooldown(std::string_view heroId);
    void RemoveHeroCooldown(std::string_view heroId);
    // Ends the rest so much sooner.
    void UpdateHeroCooldown(std::string_view heroId, int hoursNumber);
    bool IsHeroInCooldown(std::string_view heroId) const;
    int64_t GetHeroCooldownTime(std::string_view heroId) const;
    void AddHeroAdsCooldown(std::string_view heroId, int hoursNumber);
    int64_t GetHeroAdsCooldownTime(std::string_view heroId) const;

    FIELDS(chatPrefab, createEditGuildPopup, guildDetailPopup, leaveGuildPopup, interfaceObjectList,
           blockingPopupObject, lockedRaidPopup, heroCooldownPopup, startRaidPopup, endRaidPopup, rewardsRaidPopup,
           raidMissionDetailsPopup, raidMiningDetailsPopup, raidNodeCompletePopup, tutorialRaidPopup)

    Event<> OnHeroCooldownDone;
    Event<> OnRaidNodesRefreshed;

    Event<const DonationsUIData&> OnDonationsMenuRefresh;
    // The list has been filled anew, or has changed since.
    Event<> OnChatHistoryLoaded, OnChatMessageUpdate;

    // Oldest first, and the height of each one's row.
    List<GvOnline::ChatMessage> messagesList;
    List<float> messageHeights;
    DonationsUIData donationsUIData;

    int guildMembers = 24;
    int priceToCreateGuild = 300;
    int minimumGuildNameCharacters = 3;

private:
    static GuildManager& Client();

    void OnCreate() override;
    void OnStart() override;
    Routine OpenGate();
    Routine ListenToClient();
    void CheckNotificationForHome();
    IGenericInterface* InstantiateInterface(const GameObject& screenTemplate, GuildsRaidsInterface type);
    void CloseMenu() { HideContentInterface(GuildsRaidsInterface::GuildsMenu); }
    // For what the server has yet to tell after a launch. If that takes too long, it says so and answers false.
    Task<bool> WaitUntilKnown(bool (*isKnown)());
    Task<> PopulateHome();

    // Says so if it is too short.
    bool CheckNameLength(std::string_view name);
    Task<bool> Join(std::string guildId);
    Task<> FetchGuildDetail(std::string guildId, int rank);

    Routine WatchDonations();
    void CanRefreshDonations();
    void RefreshDonationsState();
    Task<> Donate(DonationTaskModel task, int64_t amount);
    Task<> Claim(DonationRewardModel rewardModel);

    void OnGuildChatJoined();
    Routine LoadChatHistory();
    void AddMessageInList(const GvOnline::ChatMessage& message);
    float AproximateHeightOfPrefab(const GvOnline::ChatMessage& message);
    void RemeasureChat();
    bool CheckTimeForChat(int64_t messageTime) const;
    void CheckNotificationForChatAtStart();
    void CheckNotificationForChat(const GvOnline::ChatMessage& message);

    using RaidCall = std::function<Task<RaidError>(RaidInstance&)>;

    void StartRaids();
    Task<> EnterRaids();
    Routine ListenToRaidController();
    Routine StartAndShowRaid();
    static void RemoveHeroesFromRaidWhenJoinInATeam();
    // In a screen, a picker or a battle of that raid.
    bool IsOnScreen(const std::shared_ptr<RaidInstance>& raid) const;
    void PrepareEndPopup(std::shared_ptr<RaidInstance> raid);
    void CloseNodeScreens(const RaidInstance& raid);
    void ScheduleRaidEndNotifications();
    // Puts the waiting popup up, and leaves it there.
    Task<RaidError> CallRaidOf(std::string missionId, RaidCall call);
    Task<bool> SendProgress(std::string missionId, NodeOfflineProgress progress, bool withBlocker);
    const PlayerGraphState* StateInShownRoom() const;
    const NodeModelBase* CheckForConsistentDatOnServer() const;
    Routine RepairServerNode();
    RaidInstance* RaidOfCooldowns() const;

    std::string lockedMission = "Miss_GuildRaid";
    std::string leftSideIconLockedMission = "Miss_PvE_08_NewOrleans";
    bool blockGuildsAndRaids = true;

    List<InterfaceStruct> interfaceObjectList;
    OrderedMap<GuildsRaidsInterface, IGenericInterface*> interfaceInstances;
    Ref<GameObject> blockingPopupObject;
    Ref<BlockingGuildPopup> blockingPopup;

    Ref<GameObject> createEditGuildPopup, guildDetailPopup, leaveGuildPopup;

    Ref<GameObject> chatPrefab;
    // Only measures.
    Ref<GuildChatItem> chatItem;
    int messagesLimit = 200;
    RoutineHandle chatLoading;
    // Set while the history loads: what has arrived meanwhile.
    std::optional<List<GvOnline::ChatMessage>> heldMessages;
    int secondsToAppearNotificationsForChat = 3600;

    bool somethingToClaimHome = false, somethingToClaimChat = false, somethingToClaimDonations = false;
    std::shared_ptr<RaidInstance> raidInstance;
    std::shared_ptr<RaidModel> raidModel;
    std::shared_ptr<RaidRoom> raidRoom;
    bool serverConsistencyCheckRunning = false;
    Ref<GameObject> lockedRaidPopup, heroCooldownPopup, startRaidPopup, endRaidPopup, rewardsRaidPopup;
    Ref<GameObject> raidMissionDetailsPopup, raidMiningDetailsPopup, raidNodeCompletePopup, tutorialRaidPopup;
    // The popup of a node or of a resting hero. It does not outlast its raid.
    Ref<BasePopup> nodePopup;
};
