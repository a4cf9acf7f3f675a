/*
 * Replays the time since a guild's raid was last looked at, in steps of a minute, and starts the
 * next raid when one is due. Play loads the raid once, lets the turns change it in place through a
 * Scene, and saves it once at the end. In a step, a simulated member without a team may take a
 * seat, while one in a team finishes a node, rests or sets out for another. RaidRules carries out
 * the moves; the code here decides who makes them and when.
 */
#include "standin/server/raids/SimulatedRaiders.h"

namespace {

using enum NodeState::StateEnum;

constexpr int kSecondsInARaidStep = 60;
// Longer than any raid.
constexpr int kMostRaidSteps = 7 * 24 * 60;
constexpr int kHoursBetweenRaids = 6;
// A newcomer finds the guild's first raid under way.
constexpr int kMinutesOfHeadStart = 10;

// The chances are for one step.
constexpr float kChanceToJoin = 0.3f, kChanceToSetOut = 0.5f;
constexpr int kShortestRestMinutes = 10, kLongestRestMinutes = 120;
// What they clear of a raid in which no real player moves.
constexpr float kShareOnTheirOwn = 0.25f;
// They play as an idle game does.
constexpr int kWavesInAStage = 5, kSecondsForAWave = 60;

NodeOfflineProgress IdleProgress(const RaidGridNode& node, DateTime now, DateTime end) {
    NodeOfflineProgress progress{.timestamp = now.ToUnixSeconds()};
    if (RaidLayout::IsSupplyRun(node)) {
        progress.mine_offline_info = {now.ToUnixSeconds(), end.ToUnixSeconds()};
    } else {
        progress.mission_offline_info = {
            {.level_reached = 1, .offline_pace = kSecondsForAWave},
            {node.length, node.length - 1, node.length * kWavesInAStage, 0, kSecondsForAWave}};
    }
    return progress;
}

// A node of length 3 takes 3 * 60 = 180 seconds as a supply run, and 3 * 5 * 60 = 900 seconds
// otherwise.
int SecondsFor(const RaidGridNode& node) {
    return node.length * (RaidLayout::IsSupplyRun(node) ? 60 : kWavesInAStage * kSecondsForAWave);
}

// The most free nodes on any way from there to the top, if that one were taken. Not everyone has a squad, so
// its nodes do not count.
int LongestWayUp(const RaidTeam& team, const RaidLayout& layout, int from, int taken) {
    OrderedMap<int, int> lengths;
    const auto beyond = [&](int index) {
        int longest = 0;
        for (const int next : layout.Next(index)) longest = std::max(longest, lengths.At(next));
        return longest;
    };
    List<int> downwards = layout.NodeIndices();
    // From the highest index down, so that the nodes after this one already have their lengths
    // when they are looked up. This holds only while each way leads to higher indices.
    downwards.Sort(std::greater());
    for (const int index : downwards) {
        const bool counts = index != taken && team.StateOf(index) == Free && !layout.Node(index).squad_node;
        lengths[index] = beyond(index) + counts;
    }
    return beyond(from);
}

}  // namespace

// A raid started here may already lie partly or wholly in the past, so the loop goes back to play
// it at once. It stops when a raid is still running afterwards or none is due.
void SimulatedRaiders::Advance(int64_t guildId, DateTime now) {
    do {
        if (const auto endsAt = store.RunningUntil(guildId)) Play(guildId, now, *endsAt);
    } while (!store.RunningUntil(guildId) && StartIfDue(guildId, now));
}

bool SimulatedRaiders::StartIfDue(int64_t guildId, DateTime now) {
    const List<GuildSeat> members = guilds.Members(guildId);
    const GuildSeat* officer = GuildStore::SimulatedOfficerOf(members);
    const auto real = std::ranges::find_if_not(members, &GuildSeat::IsSimulated);
    if (!officer || real == members.end()) return false;

    DateTime start = real->since().AddMinutes(-kMinutesOfHeadStart);
    int difficulty = 0;
    if (const auto last = store.Latest(guildId)) {
        start = std::max(start, last->endsAt.AddHours(kHoursBetweenRaids));
        const bool earned = last->Completion() >= RaidRules::kCompletionThatUnlocks;
        // From difficulty 3 this goes to 4 if enough was completed and to 2 if not, before the cap
        // by what the guild has unlocked.
        difficulty = store.LayoutOf(*last).grid.difficulty + (earned ? 1 : -1);
    }
    difficulty = std::min(difficulty, guilds.Info(guildId).unlocked_raid_difficulty);
    const RaidLayout* layout = start <= now ? Choose(difficulty, start) : nullptr;
    if (!layout) return false;

    // Raids that came and went while nobody looked are not played. Each would have earned nothing.
    const TimeSpan cycle = TimeSpan::FromHours(layout->grid.duration_hours + kHoursBetweenRaids);
    // Whole cycles only. A raid of 24 hours makes a cycle of 30, so 65 hours after the due start 2
    // are missed: the start moves on by 60 hours and the difficulty falls by 2.
    const int64_t missed = (now - start).ticks() / cycle.ticks();
    start = start + TimeSpan(missed * cycle.ticks());
    layout = Choose(static_cast<int>(difficulty - missed), start);
    if (!layout) return false;
    store.Save(rules.Start({officer->player_id, start}, layout->grid.id));
    return true;
}

// The hardest that is no harder.
const RaidLayout* SimulatedRaiders::Choose(int difficulty, DateTime time) const {
    List<const RaidLayout*> choices = store.Scheduled(time);
    choices.RemoveIf([&](const RaidLayout* layout) { return layout->grid.difficulty > std::max(difficulty, 0); });
    choices.Sort([](const RaidLayout* a, const RaidLayout* b) { return a->grid.difficulty > b->grid.difficulty; });
    return choices.empty() ? nullptr : choices.front();
}

void SimulatedRaiders::Play(int64_t guildId, DateTime until, DateTime endsAt) {
    const CatchUp::Pace pace{TimeSpan::FromSeconds(kSecondsInARaidStep), kMostRaidSteps};
    const std::string subject = RaidStore::SubjectOf(guildId);
    List<CatchUp::Step> steps = world.catchUp.TakeDue(subject, pace, std::min(until, endsAt));
    // With no step due, the raid need not even be loaded. Once its end has come, it goes on
    // without steps too, or the raid would not be ended.
    if (steps.empty() && until < endsAt) return;

    RaidState raid = *store.Latest(guildId);
    // The scene refers to this raid, so the turns change what is saved below. The real players'
    // count and lead are taken once, since no turn here moves them.
    Scene scene = SetScene(raid);
    for (CatchUp::Step& step : steps) {
        if (step.time >= raid.endsAt) break;
        for (const GuildSeat& member : scene.members) {
            if (!member.IsSimulated() || member.since() > step.time) continue;
            CatchUp::TakeTurn([&] {
                if (const RaidState::Place place = raid.PlaceOf(member.player_id); place.raider) {
                    Act(scene, place, step);
                } else if (step.random.Value() < kChanceToJoin) {
                    TakeSeat(scene, {member.player_id, step.time});
                }
            });
        }
    }
    if (until >= raid.endsAt) rules.End(raid);
    store.Save(raid);
}

SimulatedRaiders::Scene SimulatedRaiders::SetScene(RaidState& raid) {
    Scene scene{raid, store.LayoutOf(raid), guilds.Members(raid.guildId)};
    float lead = 0;
    for (const GuildSeat& member : scene.members) {
        if (member.IsSimulated()) continue;
        const auto [team, raider] = raid.PlaceOf(member.player_id);
        if (!raider) {
            ++scene.expected;
        } else if (!raider->path.empty()) {
            const bool isAtTop = team->Reachable(scene.layout, raider->Foothold()).empty();
            lead = std::max(lead, isAtTop ? 1 : static_cast<float>(raider->path.count()) / scene.layout.Rows());
        }
    }
    // With the foremost real player at 4 of 10 rows, the allowance is 0.25 + 0.75 * 0.4 = 0.55. At
    // the top it is 1.
    scene.allowance = kShareOnTheirOwn + (1 - kShareOnTheirOwn) * lead;
    return scene;
}

// In the smallest team. Every team keeps a seat for each real player who may still come, and at least one.
void SimulatedRaiders::TakeSeat(Scene& scene, const GuildActor& player) {
    const auto team =
        std::ranges::min_element(scene.raid.teams, {}, [](const RaidTeam& each) { return each.members.count(); });
    if (team == scene.raid.teams.end()) return;
    // With 10 places and 3 real players expected, a team of 6 still takes one, as 6 + 3 < 10, and
    // a team of 7 does not. If the smallest team is too full, so are the others.
    if (team->members.count() + std::max(scene.expected, 1) < scene.layout.grid.players_per_battlegroup)
        rules.Join(scene.raid, player, team->id);
}

void SimulatedRaiders::Act(Scene& scene, RaidState::Place place, CatchUp::Step& step) {
    Raider& raider = *place.raider;
    // This time covers both the play on a node and the rest after it. IsEngaged then tells which
    // of the two has run out.
    if (step.time < raider.busyUntil) return;
    if (raider.IsEngaged()) {
        rules.Complete(scene.raid, place, scene.layout.Node(raider.node).length, step.time);
        raider.busyUntil = step.time.AddMinutes(step.random.Range(kShortestRestMinutes, kLongestRestMinutes));
        return;
    }
    const int all = place.team->nodes.count();
    // Nodes taken by real players count as well. With 40 nodes and an allowance of 0.25, nobody
    // simulated sets out once 10 are no longer free.
    const bool hasDoneEnough = static_cast<float>(all - place.team->Count(Free)) >= scene.allowance * all;
    if (hasDoneEnough || step.random.Value() >= kChanceToSetOut) return;
    const std::optional<int> index = PickNode(scene, place, step.random);
    if (!index) return;
    const RaidGridNode& node = scene.layout.Node(*index);
    raider.busyUntil = step.time.AddSeconds(SecondsFor(node));
    rules.StartNode(scene.raid, place, *index, IdleProgress(node, step.time, raider.busyUntil), step.time);
}

// One of the lowest that shorten no real player's way to the top.
std::optional<int> SimulatedRaiders::PickNode(const Scene& scene, RaidState::Place place,
                                              RandomGenerator& random) const {
    const RaidTeam& team = *place.team;
    List<int> positions;
    if (scene.expected > 0) positions.push_back(RaidLayout::kNowhere);
    for (const Raider& other : team.members) {
        if (!SimulatedPlayers::Owns(other.playerId))
            positions.push_back(other.IsEngaged() ? other.node : other.Foothold());
    }
    List<int> choices = team.Reachable(scene.layout, place.raider->Origin());
    // From a position with separate ways of 5 and 4 free nodes, taking a node on the longer cuts
    // the best from 5 to 4, so it is barred; one on the shorter leaves 5. Passing kNowhere as the
    // taken node gives the length with nothing taken.
    choices.RemoveIf([&](int index) {
        return team.StateOf(index) != Free || std::ranges::any_of(positions, [&](int from) {
                   return LongestWayUp(team, scene.layout, from, index) <
                          LongestWayUp(team, scene.layout, from, RaidLayout::kNowhere);
               });
    });
    if (choices.empty()) return std::nullopt;
    // The first choice stands for the lowest row, which relies on Reachable listing lower rows
    // first.
    const int lowestRow = scene.layout.RowOf(choices.front());
    choices.RemoveIf([&](int index) { return scene.layout.RowOf(index) != lowestRow; });
    return choices[random.Range(0, choices.count())];
}
