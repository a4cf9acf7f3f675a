#include "core/events/GlobalCallbacks.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/donations/DonationsContent.h"
#include "liveops/events/NewEventsPopupManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/model/Reward.h"
#include "state/save/SaveAtOnce.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"

namespace {

std::shared_ptr<DonationModel> ModelOfRun(const Donations::DonationStateResponse& state) {
    for (const auto& [id, model] : DonationsContent::instance()->GetActiveModels()) {
        if (id == state.guild_donation_id && model->activeInstanceId() == state.guild_donation_instance_id)
            return model;
    }
    return nullptr;
}

}  // namespace

Routine GuildsRaidsManager::WatchDonations() {
    Client().onDonationStateChangedDelegate.Register(this, &GuildsRaidsManager::RefreshDonationsState);
    GuildManager::Callbacks::OnGuildRefreshed.Register(this, &GuildsRaidsManager::CanRefreshDonations);
    // The state of a run can arrive before the schedule has begun it.
    while (true) {
        if (!donationsUIData.donationModel && Client().lastRetrievedDonationState()) RefreshDonationsState();
        co_await RealSeconds(1);
    }
}

// The client forgets the state with its guild, silently. Until the next guild's is in, there is nothing to show.
void GuildsRaidsManager::CanRefreshDonations() {
    if (!Client().lastRetrievedDonationState()) RefreshDonationsState();
}

void GuildsRaidsManager::RefreshDonationsState() {
    const GuildManager::DonationState state = Client().lastRetrievedDonationState();
    donationsUIData = {state, state ? ModelOfRun(*state) : nullptr};
    CheckForDonationsNotification(donationsUIData.donationModel ? state.get() : nullptr);
    if (!donationsUIData.donationModel) return;
    OnDonationsMenuRefresh(donationsUIData);
    if (NewEventsPopupManager::exists())
        NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::DonationsLeaderboard);
}

void GuildsRaidsManager::CheckForDonationsNotification(const Donations::DonationStateResponse* state) {
    const auto isOwn = [](const Donations::LeaderboardEntry& entry) {
        return entry.player_id == OnlineManager::PlayerId();
    };
    const auto isClaimable = [](const Donations::RewardState& reward) { return reward.reached && !reward.claimed; };
    const bool hasYetToDonate = state && state->leaderboard && std::ranges::none_of(*state->leaderboard, isOwn);
    somethingToClaimDonations = hasYetToDonate || (state && std::ranges::any_of(state->rewards, isClaimable));
}

void GuildsRaidsManager::DonateItem(const DonationTaskModel& task, int64_t amount) {
    StartTask(Donate(task, amount));
}

Task<> GuildsRaidsManager::Donate(DonationTaskModel task, int64_t amount) {
    if (co_await WaitFor(Client().DonateItem(task, amount))) {
        AnalyticsManager::instance()->TrackGuildDonationItem(Client().LatestGuildId(), GuildEventAction::donate, &task,
                                                             amount);
        SoundManager::instance()->PlaySoundEffect("task_done");
        GlobalCallbacks::OnDonationComplete.NotifyAction();
    }
    SaveAtOnce();
}

void GuildsRaidsManager::ClaimReward(const DonationRewardModel& rewardModel) {
    StartTask(Claim(rewardModel));
}

Task<> GuildsRaidsManager::Claim(DonationRewardModel rewardModel) {
    if (!co_await WaitFor(Client().ClaimReward(rewardModel))) co_return;
    // The model's own serves every later run too.
    const auto reward = std::make_shared<Reward>(*rewardModel.reward);
    RewardsManager::instance()->CollectReward(*reward);
    SaveAtOnce();
    // The reward may be something to donate.
    RefreshDonationsState();
    PopupReferences::instance()->ShowRewardsPopup(reward);
    AnalyticsManager::instance()->TrackGuildClaimItem(Client().LatestGuildId(), GuildEventAction::claim, reward.get(),
                                                      rewardModel.requiredXp);
}
