#include "guilds/client/GuildLedger.h"

#include "engine/scene/Engine.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/donations/DonationModel.h"
#include "guilds/model/GuildRecords.h"
#include "heroes/wallet/InventoryManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/SaveAtOnce.h"
#include "ui/popups/PopupReferences.h"

namespace {

void ForgetGuildLedger() {
    GuildLedger::Instance() = {};
}

int TimesDonated(const Donations::DonationStateResponse& state, int taskIndex) {
    const Donations::TaskState* task = Donations::WithIndex(state.tasks, taskIndex);
    return task ? task->times_donated : 0;
}

bool IsLedByPlayer(const Guild& guild) {
    return std::ranges::any_of(guild.members, [](const MemberInfo& member) {
        return member.level == MemberRankEnum::Leader && member.player_id == OnlineManager::PlayerId();
    });
}

}  // namespace

ON_ENGINE_RESET(ForgetGuildLedger)

GuildLedger& GuildLedger::Instance() {
    static GuildLedger ledger;
    return ledger;
}

// What is owed may have been spent meanwhile; the wallet does not go below nothing.
void GuildLedger::AddToWallet(std::string_view id, int64_t amount) {
    InventoryWrapper wallet = InventoryManager::generalInventory();
    wallet.SetItem(id, std::max<int64_t>(wallet.Item(id) + amount, 0));
}

bool GuildLedger::OpenFounding(std::string name) {
    foundedName = std::move(name);
    if (SaveBeforehand()) return true;
    CloseFounding();
    return false;
}

void GuildLedger::SettleFounding(const Guild* guild) {
    const auto name = std::exchange(foundedName, std::nullopt);
    if (!name) return;
    if (guild && guild->info.name == *name && IsLedByPlayer(*guild))
        AddToWallet(ItemIds::kSugarloaf, -GuildsRaidsManager::instance()->priceToCreateGuild);
    SaveAtOnce();
}

bool GuildLedger::OpenDonation(const Donations::DonationStateResponse& state, const DonationTaskModel& task,
                               int64_t amount) {
    AddToWallet(task.currencyId, -amount);
    donation = {state.guild_donation_instance_id, task.index, TimesDonated(state, task.index), task.currencyId, amount};
    if (SaveBeforehand()) return true;
    RefundDonation();
    CloseDonationCall();
    return false;
}

void GuildLedger::CloseDonationCall() {
    donation.reset();
    claim.reset();
}

void GuildLedger::RefundDonation() {
    if (donation && std::exchange(donation->paid, false)) AddToWallet(donation->currencyId, donation->amount);
}

void GuildLedger::SettleDonations(const Donations::DonationStateResponse& state) {
    // Rewards can be granted only in the game scene.
    if (!HasOpenDonationCall() || !RewardsManager::exists()) return;
    if (const auto open = std::exchange(donation, std::nullopt)) Settle(*open, state);
    if (const auto open = std::exchange(claim, std::nullopt)) Settle(*open, state);
    SaveAtOnce();
}

// Once the run is over there is no telling, and the wallet stays as it is.
void GuildLedger::Settle(const OpenDonationCall& open, const Donations::DonationStateResponse& state) {
    if (open.instanceId != state.guild_donation_instance_id) return;
    const bool wentThrough = TimesDonated(state, open.taskIndex) > open.timesBefore;
    if (wentThrough != open.paid) AddToWallet(open.currencyId, wentThrough ? -open.amount : open.amount);
}

// Once the run is over the reward is granted in any case: it was reached, and asked for in time.
void GuildLedger::Settle(const OpenClaimCall& open, const Donations::DonationStateResponse& state) {
    const Donations::RewardState* now = Donations::WithIndex(state.rewards, open.reward.index);
    if (open.instanceId == state.guild_donation_instance_id && !(now && now->claimed)) return;
    const std::shared_ptr<Reward> reward = DonationRewardModel(open.reward).reward;
    RewardsManager::instance()->CollectReward(*reward);
    PopupReferences::instance()->ShowRewardsPopup(reward);
}
