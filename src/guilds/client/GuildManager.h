#pragma once

#include "core/events/CallbackGenerics.h"
#include "engine/routines/AsyncLock.h"
#include "guilds/model/DonationRecords.h"
#include "guilds/model/GuildError.h"
#include "guilds/model/LeaderboardRecords.h"
#include "online/realtime/ChatMessage.h"

class GuildChat;
class InternalApi;
struct DonationRewardModel;
struct DonationTaskModel;
struct GuildEndpoints;
template <class TResult>
struct GuildReply;
namespace GvOnline {
class FirebaseApi;
}

// The client of the server's guild paths, and what it last learnt from them. OnlineManager owns the only one. A call
// never throws for a failure of the server, and one that fails changes nothing. Start calls on a manager, not on a
// screen: a call that is dropped halfway has not taken over its reply.
class GuildManager : public Object {
public:
    using ChatListener = Delegate<void(const GvOnline::ChatMessage&)>;
    using DonationState = std::shared_ptr<Donations::DonationStateResponse>;

    struct Callbacks {
        static inline EmptyVoidDelegate OnGuildRefreshed, OnGuildSearchChanged, OnLocalLeaderboardChanged,
            OnGlobalLeaderboardChanged, OnContstLeaderboardChanged, OnGuildChatJoined;
    };

    explicit GuildManager(std::shared_ptr<InternalApi> session);
    ~GuildManager() override;

    // Only the first counts. Without one there is no chat and no monitor.
    void SetFirebaseInstance(GvOnline::FirebaseApi* hosted);

    // Membership (GuildManager.cpp). All but the retrieval need a retrieved state.
    Task<BasicError> RetrieveGuildState();
    // The caller takes the price on NoError.
    Task<CreateGuildError> CreateGuildAsync(GuildParameters parameters);
    Task<EditGuildError> EditGuildAsync(GuildParameters parameters);
    Task<JoinGuildError> JoinGuildAsync(std::string guild_id);
    Task<LeaveGuildError> LeaveGuildAsync();
    Task<ModifyGuildApplicationError> AcceptGuildApplicationAsync(std::string memberId);
    Task<ModifyGuildApplicationError> RejectPlayerGuildApplicationAsync(std::string memberId);
    Task<ModifyMemberStatusError> PromoteMemberAsync(std::string member_id, MemberRankEnum targetRank);
    Task<ModifyMemberStatusError> DemoteMemberAsync(std::string member_id, MemberRankEnum targetRank);
    Task<ModifyMemberStatusError> KickMemberAsync(std::string member_id);
    Task<BasicError> SearchForGuildsAsync(std::string criteria);
    Task<BasicError> FindRecommandedGuildsAsync(std::string locale);
    // Any guild; null on a failure.
    Task<std::shared_ptr<Guild>> GetGuild(std::string guild_id);

    bool IsRetrieveGuildStateRunning() const { return guildStateSemaphore.held(); }
    bool IsInitialized() const { return latestRetrievedMembershipState != GuildMembershipStateEnum::NotRetrieved; }
    bool IsMember() const { return latestRetrievedMembershipState == GuildMembershipStateEnum::Active; }
    GuildMembershipStateEnum MembershipState() const { return latestRetrievedMembershipState; }
    void SetLatestMembershipState(GuildMembershipStateEnum state) { latestRetrievedMembershipState = state; }
    const std::shared_ptr<Guild>& LatestGuild() const { return latestRetrievedGuild; }
    // Empty without a guild.
    std::string LatestGuildId() const { return latestRetrievedGuild ? latestRetrievedGuild->info.id : ""; }
    const List<PendingGuild>& PendingGuildApplications() const { return latestPendingGuildApplications; }
    bool HasAppliedTo(std::string_view guildId) const;
    const std::optional<List<GuildInfo>>& LatestGuildSearch() const { return latestGuildSearch; }
    void SetLatestGuildSearch(std::optional<List<GuildInfo>> results);
    // These point into the latest guild, which the next reply replaces. Null for a stranger.
    const MemberInfo* GetMemberInfoByPlayerId(std::string_view playerId) const;
    const MemberInfo* GetMemberInfoByMemberId(std::string_view memberId) const;
    const MemberInfo* OwnMember() const;
    // Member when the guild's record does not list the player.
    MemberRankEnum OwnRank() const;

    // Boards (GuildManagerBoards.cpp). Pages begin at a cursor, the first at "".
    Task<BasicError> RetrieveGlobalLeaderboard();
    // In a guild, its language is asked for instead.
    Task<BasicError> RetrieveLocalLeaderboard(std::string language);
    Task<BasicError> RetrieveGlobalLeaderboardPage(std::string cursor);
    Task<BasicError> RetrieveLocalLeaderboardPage(std::string cursor, std::string language);
    Task<ContestLeaderboardError> RetrieveContestLeaderboard(int64_t activeInstanceId, std::string cursor);
    Task<ContestLeaderboardError> RetrieveCurrentContestLeaderboard(std::string cursor);
    const std::shared_ptr<GuildLeaderboardResponse>& LatestGlobalLeaderboard() const {
        return lastestGlobalLeaderboard;
    }
    const std::shared_ptr<GuildLeaderboardResponse>& LatestLocallLeaderboard() const { return lastestLocalLeaderboard; }

    // Chat (GuildManagerChat.cpp). The room follows the guild by itself; its listeners go when it is left, so they
    // register again at OnGuildChatJoined.
    bool IsGuildChatAvailable() const;
    Task<bool> SendMessage(StandardChatMessage standardMessage);
    // Waits for a room, for as long as it takes. With a room it is done at once.
    Task<> RegisterToChatMessageUpdates(ChatListener callback);
    Task<> UnregisterFromChatMessageUpdates(ChatListener callback);
    // Oldest first; empty without a room.
    List<GvOnline::ChatMessage> GetChatMessagesCopy() const;
    int GetChatSize() const;
    // Ends the monitor, the chat and the donation loops for good.
    Task<> Cleanup();

    // Donations (GuildManagerDonations.cpp).
    Task<DonationError> RefreshLatestDonationState();
    // Takes the amount out of the wallet, and puts it back on any error.
    Task<DonationError> DonateItem(DonationTaskModel taskModel, int64_t amount);
    // The caller grants the reward on NoError.
    Task<DonationError> ClaimReward(DonationRewardModel rewardModel);
    // Null when the latest state does not list it.
    const Donations::RewardState* GetDonationRewardState(const DonationRewardModel& rewardModel) const;
    // The largest number when it is not known.
    int64_t GetDonationCost(const DonationTaskModel& taskModel) const;
    // Served once the state is two minutes old.
    void RequestDonationRefresh() { ++requestDonationRefreshCount; }
    const DonationState& lastRetrievedDonationState() const { return lastRetrievedDonationState_; }

    // When the player's guild is another than before, though not at the first refresh.
    EmptyVoidDelegate OnGuildChangedDelegate;
    EmptyVoidDelegate onDonationStateChangedDelegate;
    DateTime lastRefreshGuildDateTime = DateTime::Min();
    std::shared_ptr<GuildLeaderboardPage> latestGlobalLeaderboardPage, latestLocalLeaderboardPage;
    std::shared_ptr<ContestLeaderboardPage> latestContestPage;

private:
    using DonationReply = GuildReply<Donations::DonationStateResponse>;

    // Runs beside its caller, until the restart at most.
    template <class T>
    void Detach(Task<T> task) {
        Tasks::Start(std::move(task), Owner());
    }
    static Component* Owner();

    template <class TResult>
    Task<GuildError> ChangeGuild(Task<GuildReply<TResult>> call);
    Task<GuildError> RetrieveWhileLocked();
    Task<GuildError> Search(Task<GuildReply<SerachGuildResponse>> call);
    Task<> SetLatestState(std::shared_ptr<GuildMembershipState> state);
    Task<> SetLatestGuild(std::shared_ptr<Guild> guild);

    bool IsHostedReady() const;
    bool LacksRooms() const;
    Routine KeepRoomsOpen();
    Task<> RefreshGuildMonitor(std::string guildId);
    Task<> OnUserChangedGuilds(std::string newGuildId);
    Task<> JoinGuildChatAsync(std::string guildId);
    Task<> LeaveGuildChat();
    void OnChatMessageActionRequiredCB(const GvOnline::ChatMessage& chatMessage);
    Task<> RereadGuild();

    void InitializeDonations();
    void OnDonationChatMessageReceived(const PlayerDonatedChatMessage& message);
    Routine CheckDonationRefreshContinousTask();
    Routine CheckRefreshOnExpireContinousTask();
    Task<DonationError> RepeatWhileLocked(std::function<Task<DonationError>()> attempt);
    Task<DonationError> TryRefreshDonations();
    Task<DonationError> PrepareDonationCall();
    Task<DonationError> TryDonate(const DonationTaskModel& task, int64_t amount);
    Task<DonationError> TryClaim(const DonationRewardModel& reward);
    void CloseDonationCall(const DonationReply& reply);
    void SetLatestDonationState(DonationState newState);
    void SetLatestDonationStateWithScorePrediction(DonationState newState, const DonationTaskModel& taskModel);
    void UpdateLeaderboardWithPrediction(List<Donations::LeaderboardEntry>& board, int64_t predictedScore) const;

    const std::unique_ptr<GuildEndpoints> endpoints;
    GvOnline::FirebaseApi* firebaseInstance = nullptr;

    // Taken before the chat's and the donations' locks, never after them.
    AsyncLock guildStateSemaphore;
    GuildMembershipStateEnum latestRetrievedMembershipState = GuildMembershipStateEnum::NotRetrieved;
    std::shared_ptr<Guild> latestRetrievedGuild;
    List<PendingGuild> latestPendingGuildApplications;

    AsyncLock searchGuildsSemaphore;
    std::optional<List<GuildInfo>> latestGuildSearch;

    AsyncLock globalLeaderboardSemaphore, localLeaderboardSemaphore, retrieveContestLeaderboardSemaphore;
    std::shared_ptr<GuildLeaderboardResponse> lastestGlobalLeaderboard, lastestLocalLeaderboard;

    AsyncLock guildChatSemaphore, registerToChatRoomSemaphore;
    std::unique_ptr<GuildChat> guildChat;
    // A re-read that a chat message asked for is waiting its turn.
    bool rereadQueued = false;

    AsyncLock donationStateChangeSemaphore;
    DonationState lastRetrievedDonationState_;
    DateTime lastRetrievedDonationDateTime = DateTime::Min();
    int requestDonationRefreshCount = 0;
    bool keepDonationRefreshTask = true, checkForExpireRefreshTask = true;
};
