/*
 * Reports what happens in guilds, raids and live events, and also page visits, wheel spins and
 * pigeon kills. The guild and live event senders start from AboutGuild or AboutLiveEvent, which
 * fill the keys common to their family. Each sender then adds its own fields and sends, with an
 * economy change where something was gained or paid. No sender keeps state, so the calls need no
 * order among themselves.
 */
#include "engine/base/Strings.h"
#include "guilds/donations/DonationModel.h"
#include "guilds/model/GuildRecords.h"
#include "liveops/events/EventModel.h"
#include "rewards/model/Reward.h"
#include "telemetry/analytics/AnalyticsEvents.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

namespace EventAction {
// The texts are what the service receives as action, so a constant may be renamed freely but its
// text may not.
constexpr char Joined[] = "joined";
constexpr char TaskCompleted[] = "task_completed";
constexpr char RewardClaimed[] = "reward_claimed";
}  // namespace EventAction

namespace EventType {
constexpr char Unique[] = "unique";
}

// Returns the record unsent, so that the caller can add its own fields first. The action goes out
// under its enumerator's name.
AnalyticsEvents::GuildEvent AboutGuild(std::string_view guildId, GuildEventAction action) {
    AnalyticsEvents::GuildEvent event;
    event.guild_id = guildId;
    event.action = EnumName(action);
    return event;
}

AnalyticsEvents::EventProgression AboutLiveEvent(std::string_view eventId, std::string_view action) {
    AnalyticsEvents::EventProgression event;
    event.action = action;
    event.ingame_event_id = eventId;
    event.type = EventType::Unique;
    return event;
}

// From the third part of an id such as "Event_101_Weekly_Quests".
std::string_view PageTypeOf(std::string_view eventId) {
    const List<std::string> parts = Strings::Split(eventId, "_");
    // For "Event_101_Weekly_Quests" this is "Weekly", which makes the page a quest. An id with
    // fewer than three parts has no kind and ends up as "event", like a third part that is not
    // listed below.
    const std::string kind = parts.count() > 2 ? parts[2] : "";
    if (kind == "Daily" || kind == "Weekly") return "quest";
    if (kind == "Monthly") return "pass";
    return kind == "Gauntlet" ? "gauntlet" : "event";
}

}  // namespace

void AnalyticsManager::TrackGuildsCreateEdit(const GuildInfo* guildInfo, GuildEventAction action) {
    if (!guildInfo) return;
    AnalyticsEvents::GuildEvent event = AboutGuild(guildInfo->id, action);
    event.name = guildInfo->name;
    event.description = guildInfo->description;
    event.min_power = guildInfo->power_level_requirement;
    // Every permission other than Open is reported as private.
    event.type = guildInfo->permission == GuildPermissionEnum::Open ? "public" : "private";
    event.Send();
}

void AnalyticsManager::TrackGuildsPlayerRank(std::string_view guildId, GuildEventAction action, std::string_view userId,
                                             std::string_view newRank) {
    AnalyticsEvents::GuildEvent event = AboutGuild(guildId, action);
    event.user_id = userId;
    event.title = newRank;
    event.Send();
}

void AnalyticsManager::TrackGuildsPlayerActions(std::string_view guildId, GuildEventAction action) {
    AboutGuild(guildId, action).Send();
}

void AnalyticsManager::TrackGuildDonationItem(std::string_view guildId, GuildEventAction action,
                                              const DonationTaskModel* taskModel, int64_t donationAmount) {
    // Without the task there is neither an xp value nor a currency to report, so nothing is sent.
    if (!taskModel) return;
    AnalyticsEvents::GuildEvent event = AboutGuild(guildId, action);
    event.xp = taskModel->rewardedXp;
    // The service knows donations as a gain without a type.
    Reward donation;
    donation.tags = {taskModel->currencyId};
    donation.value = static_cast<float>(donationAmount);
    // The change takes the tag and the amount as texts of its own, so the local reward may end
    // with this method.
    event.Send(CreateEconomyChange(&donation));
}

void AnalyticsManager::TrackGuildClaimItem(std::string_view guildId, GuildEventAction action, const Reward* reward,
                                           int reqXp) {
    // Stricter than the wheel spin, which is sent even without a reward.
    if (!reward) return;
    AnalyticsEvents::GuildEvent event = AboutGuild(guildId, action);
    event.xp = reqXp;
    event.Send(CreateEconomyChange(reward));
}

void AnalyticsManager::TrackRaidsActions(std::string_view raidId, RaidsEventAction action) {
    AnalyticsEvents::RaidEvent event;
    event.raid_id = raidId;
    event.action = EnumName(action);
    event.Send();
}

void AnalyticsManager::SendDefensiveFlowEvent(std::string_view message) {
    AnalyticsEvents::DefensiveCodedFlowEvent event;
    event.defensive_code_flow_message = message;
    event.Send();
}

void AnalyticsManager::OpenPageEvent(std::string_view eventId) {
    AnalyticsEvents::PageOpenedEvent event;
    event.page_id = eventId;
    event.page_type = PageTypeOf(eventId);
    event.Send();
}

void AnalyticsManager::EventDiscovered(const Gravewild::Events::EventModel& i_eventDescriptor) {
    AboutLiveEvent(i_eventDescriptor.eventId, EventAction::Joined).Send();
}

void AnalyticsManager::EventTaskClaimed(const Gravewild::Events::TaskModel& i_taskDescriptor) {
    auto event = AboutLiveEvent(i_taskDescriptor.UniqueId.eventId, EventAction::TaskCompleted);
    event.task = EnumName(i_taskDescriptor.UniqueId.kind);
    for (const std::string& value : {i_taskDescriptor.Value1, i_taskDescriptor.Value2}) {
        // The task was filled just above, which the dereference relies on. A kind K with the
        // values "10" and "" gives "K_10", and with two empty values it stays K.
        if (!value.empty()) *event.task += "_" + value;
    }
    event.xp_earned = i_taskDescriptor.taskReward;
    event.Send();
}

void AnalyticsManager::EventRewardClaimed(const Gravewild::Events::EventModel& i_eventDescriptor,
                                          const Gravewild::Events::RewardModel& i_rewardClaimed) {
    auto event = AboutLiveEvent(i_eventDescriptor.eventId, EventAction::RewardClaimed);
    const auto& tiers = i_eventDescriptor.rewardsDefinitions;
    // Compares addresses and not contents, so the claimed reward must be the very object that the
    // event's list holds. A copy with equal fields would not match.
    const auto claimed = std::ranges::find_if(tiers, [&](const auto& tier) { return tier.get() == &i_rewardClaimed; });
    // Counts from 1: the reward at index 2 is tier 3.
    event.reward_tier = static_cast<int>(claimed - tiers.begin()) + 1;
    event.Send(CreateEconomyChange(i_rewardClaimed.progressReward.get()));
    // Goes to the attribution service, apart from the event sent above.
    SendAdjustEvent("reward_claimed");
}

void AnalyticsManager::SendWheelSpinEvent(std::string_view costType, const Reward* reward,
                                          const OptionalCost& currencyValue) {
    AnalyticsEvents::SpinWheelEvent event;
    event.spin_cost_type = costType;
    // The cost is reported only together with a reward. Without one the spin is still sent, with
    // an empty change.
    event.Send(CreateEconomyChange(reward, currencyValue));
}

void AnalyticsManager::SendPigeonKillEvent(const Reward* reward) {
    AnalyticsEvents::PigeonKillEvent().Send(CreateEconomyChange(reward));
}
