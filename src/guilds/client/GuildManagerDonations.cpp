#include "core/time/TimerUtility.h"
#include "guilds/client/GuildEndpoints.h"
#include "guilds/client/GuildLedger.h"
#include "guilds/client/GuildManager.h"
#include "guilds/donations/DonationModel.h"
#include "heroes/wallet/InventoryManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/SaveAtOnce.h"

namespace {

constexpr double kRefreshCheckSeconds = 1;
constexpr double kExpiryCheckSeconds = 30;
constexpr int lockRetryPeriodMs = 2500;
const TimeSpan donationRefreshCooldown = TimeSpan::FromMinutes(2);

using DonationBoard = List<Donations::LeaderboardEntry>;

Donations::LeaderboardEntry* EntryOf(DonationBoard& board, const MemberInfo& member) {
    const auto found = std::ranges::find(board, member.member_id, &Donations::LeaderboardEntry::member_id);
    return found == board.end() ? nullptr : &*found;
}

// The member's row and the prediction both become the higher of the two.
void Reconcile(DonationBoard& board, const MemberInfo& member, int64_t& predictedScore) {
    if (auto* entry = EntryOf(board, member)) entry->score = predictedScore = std::max(entry->score, predictedScore);
}

void UpdateLeaderboardRank(DonationBoard& board) {
    board.Sort([](const auto& a, const auto& b) { return a.score > b.score; });
    for (int i = 0; i < board.count(); ++i) board[i].rank = i + 1;
}

}  // namespace

void GuildManager::InitializeDonations() {
    Detach(CheckDonationRefreshContinousTask());
    Detach(CheckRefreshOnExpireContinousTask());
}

Routine GuildManager::CheckDonationRefreshContinousTask() {
    while (keepDonationRefreshTask) {
        co_await donationStateChangeSemaphore.Acquire();
        const TimeSpan age = TimerUtility::CurrentTime() - lastRetrievedDonationDateTime;
        if (requestDonationRefreshCount > 0 && age > donationRefreshCooldown) co_await RefreshLatestDonationState();
        co_await RealSeconds(kRefreshCheckSeconds);
    }
}

Routine GuildManager::CheckRefreshOnExpireContinousTask() {
    while (checkForExpireRefreshTask) {
        co_await donationStateChangeSemaphore.Acquire();
        const DonationState& state = lastRetrievedDonationState_;
        if (IsMember() && (!state || state->ends_at < TimerUtility::CurrentTime()))
            co_await RefreshLatestDonationState();
        co_await RealSeconds(kExpiryCheckSeconds);
    }
}

// The player's own donation is in the state that its call answered with.
void GuildManager::OnDonationChatMessageReceived(const PlayerDonatedChatMessage& message) {
    if (message.player_id != OnlineManager::PlayerId()) RequestDonationRefresh();
}

Task<DonationError> GuildManager::RefreshLatestDonationState() {
    return RepeatWhileLocked([this] { return TryRefreshDonations(); });
}

Task<DonationError> GuildManager::DonateItem(DonationTaskModel taskModel, int64_t amount) {
    return RepeatWhileLocked([=, this] { return TryDonate(taskModel, amount); });
}

Task<DonationError> GuildManager::ClaimReward(DonationRewardModel rewardModel) {
    return RepeatWhileLocked([=, this] { return TryClaim(rewardModel); });
}

Task<DonationError> GuildManager::RepeatWhileLocked(std::function<Task<DonationError>()> attempt) {
    while (true) {
        const auto turn = co_await donationStateChangeSemaphore.Acquire();
        if (!IsInitialized()) co_return GuildError::GuildManagerNotInitialized;
        const DonationError error = co_await attempt();
        if (error != GuildError::DonationStateLocked) co_return error;
        co_await RealSeconds(lockRetryPeriodMs / 1000.0);
    }
}

Task<DonationError> GuildManager::TryRefreshDonations() {
    if (!IsMember()) co_return GuildError::PlayerNotPartOfGuild;
    const DonationReply reply = co_await endpoints->getCurrentDonationStateAsyncRequest.Call();
    if (!reply.record) co_return reply.error;
    GuildLedger::Instance().SettleDonations(*reply.record);
    SetLatestDonationState(reply.record);
    co_return GuildError::NoError;
}

// An earlier call that is still in doubt is cleared up first: afterwards the two could not be told apart.
Task<DonationError> GuildManager::PrepareDonationCall() {
    if (lastRetrievedDonationState_ && GuildLedger::Instance().HasOpenDonationCall()) {
        if (const DonationError error = co_await TryRefreshDonations(); error != GuildError::NoError) co_return error;
    }
    co_return lastRetrievedDonationState_ ? GuildError::NoError : GuildError::DonationStateNotRetrieved;
}

Task<DonationError> GuildManager::TryDonate(const DonationTaskModel& task, int64_t amount) {
    if (const DonationError error = co_await PrepareDonationCall(); error != GuildError::NoError) co_return error;
    // An earlier donation that has now been cleared up may have taken what this one counted on.
    if (InventoryManager::generalInventory().Item(task.currencyId) < amount) co_return GuildError::UnkownError;
    const Donations::DonateRequest request{.instance_id = lastRetrievedDonationState_->guild_donation_instance_id,
                                           .task_index = task.index,
                                           .donation_amount = amount};
    if (!GuildLedger::Instance().OpenDonation(*lastRetrievedDonationState_, task, amount))
        co_return GuildError::NotSaved;
    const DonationReply reply = co_await endpoints->donateItemAsyncRequest.Call(request);
    CloseDonationCall(reply);
    if (reply.record) SetLatestDonationStateWithScorePrediction(reply.record, task);
    co_return reply.error;
}

Task<DonationError> GuildManager::TryClaim(const DonationRewardModel& reward) {
    if (const DonationError error = co_await PrepareDonationCall(); error != GuildError::NoError) co_return error;
    const Donations::RewardState* state = GetDonationRewardState(reward);
    if (!state) co_return GuildError::IndexOutOfRange;
    if (state->claimed) co_return GuildError::RewardAlreadyClaimed;
    if (!state->reached) co_return GuildError::RewardNotReached;

    const int instanceId = lastRetrievedDonationState_->guild_donation_instance_id;
    GuildLedger::Instance().OpenClaim(instanceId, reward.record);
    if (!co_await BackUpBeforehand()) {
        GuildLedger::Instance().CloseDonationCall();
        co_return GuildError::NotSaved;
    }
    const DonationReply reply = co_await endpoints->claimDonationRewardAsyncRequest.Call(
        {.instance_id = instanceId, .reward_index = reward.index});
    CloseDonationCall(reply);
    if (reply.record) SetLatestDonationState(reply.record);
    co_return reply.error;
}

void GuildManager::CloseDonationCall(const DonationReply& reply) {
    GuildLedger& ledger = GuildLedger::Instance();
    if (!reply.record) ledger.RefundDonation();
    reply.inDoubt ? RequestDonationRefresh() : ledger.CloseDonationCall();
}

const Donations::RewardState* GuildManager::GetDonationRewardState(const DonationRewardModel& rewardModel) const {
    const DonationState& state = lastRetrievedDonationState_;
    return state ? Donations::WithIndex(state->rewards, rewardModel.index) : nullptr;
}

int64_t GuildManager::GetDonationCost(const DonationTaskModel& taskModel) const {
    const DonationState& state = lastRetrievedDonationState_;
    const Donations::TaskState* task = state ? Donations::WithIndex(state->tasks, taskModel.index) : nullptr;
    return task ? task->next_donation_cost : INT64_MAX;
}

void GuildManager::SetLatestDonationState(DonationState newState) {
    lastRetrievedDonationDateTime = TimerUtility::CurrentTime();
    requestDonationRefreshCount = 0;
    // A reply may arrive after the guild was left.
    lastRetrievedDonationState_ = latestRetrievedGuild ? newState : nullptr;
    const MemberInfo* own = OwnMember();
    if (!newState || !own) return;
    if (newState->leaderboard) Reconcile(*newState->leaderboard, *own, newState->current_predicted_score);
    Reconcile(newState->all_time_leaderboard, *own, newState->all_time_predicted_score);
    onDonationStateChangedDelegate.NotifyAction();
}

// A server's boards may lag behind its answer, and a donor expects to see the donation at once.
void GuildManager::SetLatestDonationStateWithScorePrediction(DonationState newState,
                                                             const DonationTaskModel& taskModel) {
    if (const DonationState& previous = lastRetrievedDonationState_) {
        if (!newState->leaderboard) newState->leaderboard.emplace();
        UpdateLeaderboardWithPrediction(*newState->leaderboard,
                                        previous->current_predicted_score + taskModel.rewardedXp);
        UpdateLeaderboardWithPrediction(newState->all_time_leaderboard,
                                        previous->all_time_predicted_score + taskModel.rewardedXp);
    }
    SetLatestDonationState(std::move(newState));
}

void GuildManager::UpdateLeaderboardWithPrediction(DonationBoard& board, int64_t predictedScore) const {
    const MemberInfo* own = OwnMember();
    if (!own) return;
    if (Donations::LeaderboardEntry* entry = EntryOf(board, *own)) {
        entry->score = predictedScore;
    } else {
        board.push_back({own->member_id, own->player_id, predictedScore});
    }
    UpdateLeaderboardRank(board);
}
