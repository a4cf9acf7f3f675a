#include "standin/server/raids/RaidRules.h"

#include "engine/codec/Crypto.h"
#include "guilds/raids/model/RaidScore.h"
#include "heroes/wallet/ItemIds.h"
#include "standin/server/guilds/GuildService.h"

namespace {

using NodeStage = NodeState::StateEnum;
using MessageKind = GvOnline::ChatMessage::Type;

// A mission that takes longer than this for each stage gets no bonus.
constexpr int kMinutesPerStage = 8;
// A cleared raid stays open this long, so that whoever cleared it can take their rewards first.
constexpr int kSecondsAfterClearing = 120;

// The prizes of the highest tier reached.
List<RaidReward> TierPrizes(List<RaidReward> prizes, float completion) {
    prizes.RemoveIf([&](const RaidReward& prize) { return prize.completion > completion; });
    if (prizes.empty()) return {};
    const int tier = std::ranges::max(prizes, {}, &RaidReward::completion).tier;
    prizes.RemoveIf([&](const RaidReward& prize) { return prize.tier != tier; });
    return prizes;
}

// It may be all that a player hears of the raid's end.
GvOnline::NewsItem RaidLetter(const RaidGrid& grid, float completion, const List<RaidReward>& prizes,
                              const RaidLeaderboardEntry& result) {
    const int percent = Math::TruncateToInt(completion * 100);
    const auto tier = [&](const char* reached, const char* none) {
        return prizes.empty() ? none : fmt::format(fmt::runtime(reached), prizes.front().tier);
    };
    GvOnline::NewsItem letter;
    letter.i18n.en_US = {fmt::format("Raid over: {}", grid.name),
                         fmt::format("Your guild cleared {}% of the raid and reached {}. You finished at rank {}. "
                                     "Points: {}. Here is your share.",
                                     percent, tier("tier {}", "no tier"), result.rank, result.score)};
    letter.i18n.ru_RU = {
        fmt::format("Рейд окончен: {}", grid.name_ru),
        fmt::format("Ваша гильдия прошла {}% рейда и {}. Вы заняли {}-е место. Очки: {}. Вот ваша доля.", percent,
                    tier("получила разряд {}", "осталась без разряда"), result.rank, result.score)};
    auto& rewards = letter.action_definition.rewards;
    for (const RaidReward& prize : prizes)
        rewards.push_back({prize.reward_type, prize.reward_tag1, static_cast<int>(prize.value)});
    if (const int cash = RewardCashInterval::CashForRank(grid.reward_cash_intervals, grid.reward_cash, result.rank))
        rewards.push_back({"Currency", ItemIds::kRaidCash, cash});
    return letter;
}

RaidTeam NewTeam(std::string id, const RaidLayout& layout) {
    RaidTeam team{.id = std::move(id)};
    for (const int index : layout.NodeIndices()) {
        using enum NodeState::TypeEnum;
        team.nodes.push_back({index, RaidLayout::IsSupplyRun(layout.Node(index)) ? Barrier : Mission});
    }
    return team;
}

}  // namespace

GuildSeat RaidRules::RequireOfficer(const GuildActor& actor) {
    const GuildSeat seat = guilds.store.RequireSeat(actor.playerId);
    if (!seat.IsOfficer()) throw RaidRefusal(RaidError::ActionNotAllowedOnGuild);
    return seat;
}

RaidState RaidRules::Start(const GuildActor& officer, const std::string& gridId) {
    const int64_t guildId = RequireOfficer(officer).guild_id;
    if (store.RunningUntil(guildId)) throw RaidRefusal(RaidError::RaidAlreadyStarted);
    const RaidLayout* layout = store.FindLayout(gridId);
    if (!store.Scheduled(officer.now).Contains(layout) ||
        layout->grid.difficulty > guilds.store.Info(guildId).unlocked_raid_difficulty)
        throw RaidRefusal(RaidError::RaidNotAvailable);

    const DateTime start = DateTime::FromUnixSeconds(officer.now.ToUnixSeconds());
    RaidState raid{store.NewRaidId(guildId, start), guildId, gridId, start,
                   start.AddHours(layout->grid.duration_hours)};
    // A room's path holds no raid id, so the team's id has to.
    for (int i = 1; i <= layout->grid.battlegroups_count; ++i)
        raid.teams.push_back(NewTeam(fmt::format("{}-{}", raid.id, i), *layout));
    world.catchUp.Begin(RaidStore::SubjectOf(guildId), start);
    Announce(raid, MessageKind::RaidStarted, officer);
    return raid;
}

void RaidRules::Abandon(RaidState& raid, const GuildActor& officer) {
    RequireOfficer(officer);
    raid.ended = true;
    raid.endsAt = officer.now;
    Announce(raid, MessageKind::RaidAbandoned, officer);
}

void RaidRules::End(RaidState& raid) {
    raid.ended = true;
    Announce(raid, MessageKind::RaidEnded, {"", raid.endsAt});
    const RaidGrid& grid = store.LayoutOf(raid).grid;
    const List<RaidReward> prizes = TierPrizes(store.PrizesOf(grid), raid.Completion());
    for (const RaidLeaderboardEntry& result : store.Standings(raid.id))
        world.news.Send(result.player_id, "raid/" + raid.id, RaidLetter(grid, raid.Completion(), prizes, result),
                        raid.endsAt);
}

void RaidRules::Announce(const RaidState& raid, MessageKind type, const GuildActor& initiator) {
    RaidStartedChatMessage message;
    message.raid_id = raid.id;
    message.raid_grid_id = raid.gridId;
    if (!initiator.playerId.empty()) message.initiator = guilds.store.CardOf(initiator.playerId, initiator.now).name;
    guilds.rooms.Announce(raid.guildId, type, message, initiator.now);
}

void RaidRules::Join(RaidState& raid, const GuildActor& player, std::string_view teamId) {
    const auto team = std::ranges::find(raid.teams, teamId, &RaidTeam::id);
    if (team == raid.teams.end()) throw RaidRefusal(RaidError::RaidNotAvailable);
    if (raid.PlaceOf(player.playerId).team) throw RaidRefusal(RaidError::PlayerAlreadyInRaid);
    if (team->members.count() >= store.LayoutOf(raid).grid.players_per_battlegroup)
        throw RaidRefusal(RaidError::BattlegroupIsFull);
    if (store.IsHeldBack(player)) throw RaidRefusal(RaidError::JoinRaidCooldown);
    team->members.push_back({player.playerId, Crypto::NewGuid()});
}

void RaidRules::GiveUpSeat(RaidState& raid, const GuildActor& leaver) {
    const auto [team, raider] = raid.PlaceOf(leaver.playerId);
    if (!raider) return;
    Bail({team, raider});
    team->members.RemoveIf([&](const Raider& each) { return each.playerId == leaver.playerId; });
    store.WithdrawFromRoom(raid, *team, leaver.playerId);
    store.HoldBack(leaver.playerId, leaver.now.AddHours(store.LayoutOf(raid).grid.hero_cooldown_hours));
}

void RaidRules::StartNode(RaidState& raid, Place place, int index, const NodeOfflineProgress& progress, DateTime now) {
    const auto [team, raider] = place;
    const RaidLayout& layout = store.LayoutOf(raid);
    if (raider->IsEngaged()) throw RaidRefusal(RaidError::PlayerAlreadyInANode);
    if (!layout.NodeIndices().Contains(index)) throw RaidRefusal(RaidError::NodeNotReachable);
    NodeState& node = team->Node(index);
    if (node.state == NodeStage::Completed) throw RaidRefusal(RaidError::RaidNodePrievouslyCompleted);
    if (!team->Reachable(layout, raider->Origin()).Contains(index)) throw RaidRefusal(RaidError::NodeNotReachable);
    if (node.state == NodeStage::InProgress) throw RaidRefusal(RaidError::RaidNodeOccupied);
    node.state = NodeStage::InProgress;
    node.started_at = now;
    raider->node = index;
    raider->lastCompletion.reset();
    Report(place, progress, now);
}

void RaidRules::Report(Place place, const NodeOfflineProgress& progress, DateTime now) {
    const auto [team, raider] = place;
    if (!raider->IsEngaged()) throw RaidRefusal(RaidError::PlayerNotInThisNode);
    NodeState& node = team->Node(raider->node);
    node.last_progress_at = now;
    if (progress.mission_offline_info)
        node.progress = progress.mission_offline_info->last_progression_info.level_reached;
    team->progress[std::to_string(node.index)] = {progress.mission_offline_info, progress.mine_offline_info,
                                                  now.ToUnixSeconds()};
}

PlayerGraphStateWithDetails RaidRules::Complete(RaidState& raid, Place place, int progress, DateTime now) {
    const auto [team, raider] = place;
    if (raider->lastCompletion) return *raider->lastCompletion;
    if (!raider->IsEngaged()) throw RaidRefusal(RaidError::PlayerNotInThisNode);
    const RaidLayout& layout = store.LayoutOf(raid);
    const RaidGridNode& definition = layout.Node(raider->node);
    NodeState& node = team->Node(raider->node);
    node.state = NodeStage::Completed;
    node.completed_at = now;
    node.completed_by = raider->playerId;
    node.progress = std::clamp(progress, 0, definition.length);
    const bool isHighest = std::ranges::none_of(
        raider->path, [&](int passed) { return layout.RowOf(passed) >= layout.RowOf(raider->node); });
    raider->path.push_back(std::exchange(raider->node, RaidLayout::kNowhere));

    const auto kind = RaidLayout::IsSupplyRun(definition) ? RaidScoreKind::Barrier : RaidScoreKind::Mission;
    const int score = ComputeRaidNodeScore(node.progress, node.started_at, now, kind, kMinutesPerStage);
    // Simulated members also clear what was left behind. Nobody could keep up with them if that counted as well.
    store.AddScore(raid, {raider->playerId, now}, isHighest ? score : 0);
    guilds.contests.AddPoints(ContestType::Raid, guilds.store.RequireSeat(raider->playerId), score, now);
    if (raid.Completion() >= kCompletionThatUnlocks) UnlockNextDifficulty(raid, now);
    if (raid.Completion() >= 1)
        raid.endsAt = std::min(raid.endsAt, DateTime::FromUnixSeconds(now.ToUnixSeconds() + kSecondsAfterClearing));

    PlayerGraphStateWithDetails& details = raider->lastCompletion.emplace();
    details.graph_state = team->GraphStateOf(layout, *raider);
    details.started_at = node.started_at;
    details.completed_at = now;
    details.minutes_per_stage = kMinutesPerStage;
    return details;
}

void RaidRules::Bail(Place place) {
    const auto [team, raider] = place;
    if (!raider->IsEngaged()) return;
    NodeState& node = team->Node(std::exchange(raider->node, RaidLayout::kNowhere));
    node = {node.index, node.node_type};
}

void RaidRules::UnlockNextDifficulty(const RaidState& raid, DateTime now) {
    RaidDifficultyUnlockedChatMessage message;
    message.raid_id = raid.id;
    message.difficulty = store.LayoutOf(raid).grid.difficulty + 1;
    if (message.difficulty > static_cast<int>(RaidDifficulty::Horror)) return;
    const List<Value> raised =
        world.database.Run("UPDATE guilds SET raid_difficulty = ?1 WHERE id = ?2 AND raid_difficulty < ?1 RETURNING id",
                           {message.difficulty, raid.guildId});
    if (!raised.empty()) guilds.rooms.Announce(raid.guildId, MessageKind::RaidDifficultyUnlocked, message, now);
}
