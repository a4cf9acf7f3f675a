#include "guilds/client/GuildManager.h"

#include "core/time/TimerUtility.h"
#include "guilds/client/GuildChat.h"
#include "guilds/client/GuildEndpoints.h"
#include "guilds/client/GuildLedger.h"
#include "online/session/OnlineManager.h"

namespace {

const MemberInfo* FindMember(const Guild* guild, std::string MemberInfo::*key, std::string_view id) {
    if (!guild) return nullptr;
    const auto found = std::ranges::find(guild->members, id, key);
    return found == guild->members.end() ? nullptr : &*found;
}

// Whether a player was refused for acting on a guild that has changed since it was read.
bool IsOfOutdatedGuild(GuildError refusal) {
    return refusal == GuildError::ActionNotAllowedOnGuild || refusal == GuildError::MembershipRequestNotFound ||
           refusal == GuildError::PlayerNotPartOfGuild;
}

}  // namespace

GuildManager::GuildManager(std::shared_ptr<InternalApi> session)
    : endpoints(std::make_unique<GuildEndpoints>(std::move(session))) {
    InitializeDonations();
}

GuildManager::~GuildManager() = default;

Component* GuildManager::Owner() {
    return OnlineManager::instance();
}

Task<BasicError> GuildManager::RetrieveGuildState() {
    const auto turn = co_await guildStateSemaphore.Acquire();
    co_return co_await RetrieveWhileLocked();
}

Task<GuildError> GuildManager::RetrieveWhileLocked() {
    const auto reply = co_await endpoints->getLatestGuildAsyncRequest.Call();
    if (!reply.record) co_return reply.error;
    GuildLedger::Instance().SettleFounding(reply.record->active.get());
    co_await SetLatestState(reply.record);
    co_return GuildError::NoError;
}

template <class TResult>
Task<GuildError> GuildManager::ChangeGuild(Task<GuildReply<TResult>> call) {
    const auto turn = co_await guildStateSemaphore.Acquire();
    if (!IsInitialized()) co_return GuildError::GuildManagerNotInitialized;
    const GuildReply<TResult> reply = co_await call;
    if (IsOfOutdatedGuild(reply.error)) co_await RetrieveWhileLocked();
    if (!reply.record) co_return reply.error;
    if constexpr (std::is_same_v<TResult, Guild>) {
        co_await SetLatestGuild(reply.record);
    } else {
        co_await SetLatestState(reply.record);
    }
    co_return GuildError::NoError;
}

Task<CreateGuildError> GuildManager::CreateGuildAsync(GuildParameters parameters) {
    const auto turn = co_await guildStateSemaphore.Acquire();
    if (!IsInitialized()) co_return GuildError::GuildManagerNotInitialized;
    GuildLedger& ledger = GuildLedger::Instance();
    if (ledger.HasOpenFounding()) {
        if (const GuildError error = co_await RetrieveWhileLocked(); error != GuildError::NoError) co_return error;
    }
    if (!IsMember() && !ledger.OpenFounding(parameters.name)) co_return GuildError::NotSaved;
    const auto reply = co_await endpoints->createGuildAsyncRequest.Call(parameters);
    if (reply.record) co_await SetLatestState(reply.record);
    if (!reply.inDoubt) ledger.CloseFounding();
    co_return reply.error;
}

Task<EditGuildError> GuildManager::EditGuildAsync(GuildParameters parameters) {
    return ChangeGuild(endpoints->editGuildAsyncRequest.Call(std::move(parameters)));
}

Task<JoinGuildError> GuildManager::JoinGuildAsync(std::string guild_id) {
    return ChangeGuild(endpoints->joinGuildAsyncRequest.Call({.guild_id = std::move(guild_id)}));
}

Task<LeaveGuildError> GuildManager::LeaveGuildAsync() {
    return ChangeGuild(endpoints->leaveGuildAsyncRequest.Call());
}

Task<ModifyGuildApplicationError> GuildManager::AcceptGuildApplicationAsync(std::string memberId) {
    return ChangeGuild(endpoints->acceptMemberAsyncRequest.Call({.member_id = std::move(memberId)}));
}

Task<ModifyGuildApplicationError> GuildManager::RejectPlayerGuildApplicationAsync(std::string memberId) {
    return ChangeGuild(endpoints->rejectMemberAsyncRequest.Call({.member_id = std::move(memberId)}));
}

Task<ModifyMemberStatusError> GuildManager::PromoteMemberAsync(std::string member_id, MemberRankEnum targetRank) {
    return ChangeGuild(
        endpoints->promoteMemberAsyncRequest.Call({.member_id = std::move(member_id), .level = targetRank}));
}

Task<ModifyMemberStatusError> GuildManager::DemoteMemberAsync(std::string member_id, MemberRankEnum targetRank) {
    return ChangeGuild(
        endpoints->demoteMemberAsyncRequest.Call({.member_id = std::move(member_id), .level = targetRank}));
}

Task<ModifyMemberStatusError> GuildManager::KickMemberAsync(std::string member_id) {
    return ChangeGuild(endpoints->kickMemberAsyncRequest.Call({.member_id = std::move(member_id)}));
}

Task<> GuildManager::SetLatestState(std::shared_ptr<GuildMembershipState> state) {
    latestRetrievedMembershipState = state->state;
    latestPendingGuildApplications = state->pending;
    return SetLatestGuild(state->active);
}

Task<> GuildManager::SetLatestGuild(std::shared_ptr<Guild> guild) {
    if (guild && !IsMember()) co_return;
    const std::string guildId = guild ? guild->info.id : "";
    const bool changed = guildId != LatestGuildId();
    latestRetrievedGuild = guild;
    if (changed) {
        SetLatestDonationState(nullptr);
        // Each page names the player's guild.
        latestGlobalLeaderboardPage = latestLocalLeaderboardPage = nullptr;
    }

    co_await RefreshGuildMonitor(guildId);
    if (guild) {
        co_await JoinGuildChatAsync(guildId);
        co_await RefreshLatestDonationState();
    } else {
        co_await LeaveGuildChat();
        SetLatestDonationState(nullptr);
        if (IsMember()) co_return;
    }

    Callbacks::OnGuildRefreshed.NotifyAction();
    const bool isFirstRefresh = lastRefreshGuildDateTime == DateTime::Min();
    lastRefreshGuildDateTime = TimerUtility::CurrentTime();
    if (changed && !isFirstRefresh) OnGuildChangedDelegate.NotifyAction();
}

Task<BasicError> GuildManager::SearchForGuildsAsync(std::string criteria) {
    return Search(endpoints->searchGuildAsyncRequest.Call({.query = std::move(criteria)}));
}

Task<BasicError> GuildManager::FindRecommandedGuildsAsync(std::string locale) {
    return Search(endpoints->recommendedGuildAsyncRequest.Call({.locale = std::move(locale)}));
}

Task<GuildError> GuildManager::Search(Task<GuildReply<SerachGuildResponse>> call) {
    const auto turn = co_await searchGuildsSemaphore.Acquire();
    if (!IsInitialized()) co_return GuildError::GuildManagerNotInitialized;
    const auto reply = co_await call;
    if (reply.record) SetLatestGuildSearch(reply.record->results);
    co_return reply.error;
}

void GuildManager::SetLatestGuildSearch(std::optional<List<GuildInfo>> results) {
    latestGuildSearch = std::move(results);
    Callbacks::OnGuildSearchChanged.NotifyAction();
}

Task<std::shared_ptr<Guild>> GuildManager::GetGuild(std::string guild_id) {
    if (!IsInitialized()) co_return nullptr;
    co_return (co_await endpoints->getGuildAsyncRequest.Call({.guild_id = std::move(guild_id)})).record;
}

bool GuildManager::HasAppliedTo(std::string_view guildId) const {
    return std::ranges::any_of(latestPendingGuildApplications,
                               [&](const PendingGuild& pending) { return pending.guild_info.id == guildId; });
}

const MemberInfo* GuildManager::GetMemberInfoByPlayerId(std::string_view playerId) const {
    return FindMember(latestRetrievedGuild.get(), &MemberInfo::player_id, playerId);
}

const MemberInfo* GuildManager::GetMemberInfoByMemberId(std::string_view memberId) const {
    return FindMember(latestRetrievedGuild.get(), &MemberInfo::member_id, memberId);
}

const MemberInfo* GuildManager::OwnMember() const {
    return GetMemberInfoByPlayerId(OnlineManager::PlayerId());
}

MemberRankEnum GuildManager::OwnRank() const {
    const MemberInfo* own = OwnMember();
    return own ? own->level : MemberRankEnum::Member;
}
