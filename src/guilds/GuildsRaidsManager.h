#pragma once

#include "core/singletons/LoomSingleton.h"
#include "guilds/BlockingGuildPopup.h"
#include "guilds/donations/DonationModel.h"
#include "guilds/model/GuildError.h"
#include "guilds/model/GuildRecords.h"
#include "missions/model/Mission.h"
#include "online/realtime/ChatMessage.h"

class GuildChatItem;
class GuildManager;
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

    bool SomethingToClaimHome() const { return somethingToClaimHome; }
    bool SomethingToClaimChat() const { return somethingToClaimChat; }
    bool SomethingToClaimDonations() const { return somethingToClaimDonations; }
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

    FIELDS(chatPrefab, createEditGuildPopup, guildDetailPopup, leaveGuildPopup, interfaceObjectList,
           blockingPopupObject, lockedRaidPopup)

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
    void OnDestroy() override;
    Routine OpenGate();
    Routine ListenToClient();
    void CheckNotificationForHome();
    IGenericInterface* InstantiateInterface(const GameObject& screenTemplate, GuildsRaidsInterface type);
    void CloseMenu() { HideContentInterface(GuildsRaidsInterface::GuildsMenu); }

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
    bool somethingToClaimRaids = false;
    Ref<GameObject> lockedRaidPopup;
};
