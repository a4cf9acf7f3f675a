/*
 * Lays out a raid's graph in a scroll view and moves the view to the player's place. Draw sizes
 * the content, fills the entries, connects the links and only then refreshes the entries, since
 * each one draws the links it was given. The node pass also rebuilds the two lookups, by node and
 * by mission, that the link pass, the scrolling and RaidGraphMenu rely on, so ShowStart has to
 * follow Draw. Without a room, the graph is drawn with no live state.
 */
#include "guilds/raids/screens/graph/RaidGraphView.h"

#include "core/util/CommonUtils.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/ScrollView.h"
#include "guilds/raids/client/RaidRoom.h"
#include "guilds/raids/model/RaidModel.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/Mission.h"
#include "rewards/popups/RewardRows.h"
#include "ui/widgets/GraphLink.h"
#include "ui/widgets/layout/ZoomObject.h"

REGISTER_COMPONENT(RaidGraphView)

namespace {

constexpr float kRowCentre = 30;
constexpr Vec2 kBottomMiddle{0.5f, 0};
// A way shorter than this share of the graph takes a fixed time.
constexpr float kShortWay = 0.2f;
constexpr float kShortWaySeconds = 0.5f;

}  // namespace

void RaidGraphView::Draw(std::shared_ptr<RaidModel> raid, const RaidRoom* room, const PlayerGraphState* own) {
    model = std::move(raid);
    ResizeGraphContent(std::max(model->FloorOf(model->GetMaxIndex()), 1), model->baseLength);
    PrepareGraphNodes(room, own);
    PrepareGraphLinks(room);
    for (const auto& [index, entry] : entryObjects) entry->Refresh();
}

// The size grows with rows and columns, and is then scaled up if it would be too low at the
// smallest zoom. For a reference height of 1000, a content height of 800 and a smallest scale of
// 0.5, the factor is 1000 / 800 / 0.5 = 2.5. The height becomes 2000, which is 1000 when zoomed
// out.
void RaidGraphView::ResizeGraphContent(int rowCounter, int noElementsPerRow) {
    Vec2 size = defaultBgDimmension + spacing * Vec2(noElementsPerRow, rowCounter);
    // It fills the screen even when zoomed all the way out.
    size *= std::max(Canvas::kReferenceSize.y / size.y / zoomObject->smallestScale(), 1.f);
    const float aspect = imageDimmension.x / imageDimmension.y;
    // The longer side is kept and the other is derived from it, so the content has the proportions
    // of the background image.
    graphConent->SetSize(size.x < size.y ? Vec2(aspect * size.y, size.y) : Vec2(size.x, size.x / aspect));
}

Vec2 RaidGraphView::PositionOf(int index) const {
    const int column = (index - 1) % model->baseLength + 1;
    // The columns are spread evenly around kRowCentre. With 3 columns and a spacing of 100 they
    // lie at -70, 30 and 130. The first floor lies at height 0.
    return {kRowCentre + spacing.x * (column - 0.5f * (model->baseLength + 1)),
            spacing.y * (model->FloorOf(index) - 1)};
}

void RaidGraphView::PrepareGraphNodes(const RaidRoom* room, const PlayerGraphState* own) {
    const RaidGraphModel& graph = model->graphModel;
    List<const NodeModelBase*> nodes;
    // Nodes count from 1, and indexes without a node are skipped. A row's number therefore says
    // nothing about its node, and the index is read from the node itself.
    for (int index = 1; index < graph.Count(); ++index) {
        if (const NodeModelBase* node = graph.GetNode(index)) nodes.push_back(node);
    }
    // Both lookups describe one drawing only. Leftovers would point to entries that may now show
    // another node.
    missionWithIndex_.clear();
    entryObjects.clear();
    FillRewardRows<RaidEntry>(*entriesHolder, *entryTemplate, nodes.count(), [&](RaidEntry& entry, int i) {
        const int index = nodes[i]->index;
        const Mission* mission = graph.MissionAt(index);
        if (mission) missionWithIndex_[mission->missionId()] = index;
        if (const MiningMission* run = graph.SupplyRunAt(index)) missionWithIndex_[run->missionId] = index;
        // Starting nodes are marked only for a player without a graph state here. Others get their
        // marks from their reachable nodes.
        const bool isStart = room && !own && room->availableNodesToStart().Contains(index);
        entry.gameObject().SetName(std::to_string(index));
        entry.Inititialize(model, index, GetNodeStateInfo(room, index), own, isStart,
                           !mission || CanPlayThisMIssion(*mission));
        entry.transform().SetLocalPosition({PositionOf(index), 0});
        entryObjects.Add(index, &entry);
    });
}

NosteStateInfo RaidGraphView::GetNodeStateInfo(const RaidRoom* room, int index) {
    const NodeState* node = room ? room->nodeStates().Find(index) : nullptr;
    if (!node) return {};
    NosteStateInfo info{.nodeState = *node};
    const bool isTaken = node->state == NodeState::StateEnum::InProgress;
    const bool isDone = node->state == NodeState::StateEnum::Completed;
    // Progress is passed on only while the node is taken, so a record that outlives the mission is
    // not shown.
    if (const auto* progress = room->progressStates().Find(index); progress && isTaken)
        info.offlinePorgress = *progress;
    for (const auto& [playerId, player] : room->playerStates()) {
        const bool restsHere = isDone && !player.completed_path.empty() && player.completed_path.back() == index;
        // A player inside a node is shown there and nowhere else; one who is outside rests on the
        // last node completed. With 1 and 4 completed the player appears on 4, and after entering
        // 7 on 7 alone. If several rest on a node, the first one found is taken.
        if (player.active_in_node ? isTaken && player.location == index : restsHere) {
            info.playerId = playerId;
            break;
        }
    }
    return info;
}

void RaidGraphView::PrepareGraphLinks(const RaidRoom* room) {
    // The edges are collected first because the rows need their number in advance. Those that lead
    // to an index without an entry are left out.
    List<std::pair<int, int>> edges;
    for (const int from : entryObjects.Keys()) {
        for (const int to : model->GetNode(from)->indexLink) {
            if (entryObjects.Contains(to)) edges.push_back({from, to});
        }
    }
    FillRewardRows<GraphLink>(*linksHolder, *linkTemplate, edges.count(), [&](GraphLink& link, int i) {
        const auto [from, to] = edges[i];
        link.gameObject().SetName(fmt::format("Link_{}_{}", from, to));
        link.Connect(PositionOf(from), PositionOf(to));
        // Stands in for a target without a live state. Its index must be set, as LookOfLink
        // compares it with the player's location and reachable nodes.
        const NodeState free{.index = to};
        entryObjects.At(from)->AddLink(room ? room->nodeStates().ValueOr(to, free) : free, link);
    });
}

// Checks the roster against the mission's requirements. Those that name neither a hero nor a squad
// are ignored, and a mission without any that do is open to all.
bool RaidGraphView::CanPlayThisMIssion(const Mission& mission) {
    std::vector<std::string> heroIds, squads;
    for (const std::string& requirement : mission.entryRequirments()) {
        if (HeroSelectionHeroesList::NamesHero(requirement)) {
            heroIds.push_back(requirement);
        } else if (HeroesManager::instance()->squadData->Contains(requirement)) {
            squads.push_back(requirement);
        }
    }
    if (heroIds.empty() && squads.empty()) return true;

    List<std::string> candidates;
    int inSquad = 0;
    for (const auto& hero : HeroesManager::heroRoster().Values()) {
        // The minimum of stars applies only when a squad is asked for, but then also to the heroes
        // required by name, since they are looked up among the same candidates.
        if (!hero->IsHeroUnlocked(true) || (!squads.empty() && hero->stars() < mission.minStars())) continue;
        candidates.push_back(hero->id());
        inSquad += CommonUtils::CheckTags(squads, hero->Tags());
    }
    // Squad missions need enough matching heroes to fill the team: 2 matches for a mission of 3
    // heroes fail here, whoever else is unlocked.
    if (!squads.empty() && inSquad < mission.numberOfHeroes()) return false;
    return std::ranges::all_of(heroIds, [&](const std::string& id) { return candidates.Contains(id); });
}

void RaidGraphView::ShowStart(const PlayerGraphState* own) {
    // A scroll still running from the last showing would pull the view away from the position set
    // next.
    scrolling.Stop();
    scrollRect->SetNormalizedPosition(kBottomMiddle);
    if (own && !entryObjects.empty()) MoveScrollRectToNodePosition(*own);
}

void RaidGraphView::MoveScrollRectToNodePosition(const PlayerGraphState& own) {
    // Where nothing is reachable, the first entry serves as the target. The caller has made sure
    // that there is one.
    const int next = own.reachable_nodes.empty() ? entryObjects.Keys().front() : own.reachable_nodes.front();
    const int target = own.active_in_node ? own.location : next;
    if (!entryObjects.Contains(target)) return;
    // Turns the node's position into shares of the content, measured from the bottom middle. On a
    // content of 1000 by 1200, a node 100 right of the centre column and 300 up gives 0.5 + 0.1 =
    // 0.6 and 0.25.
    Vec2 place = kBottomMiddle + (PositionOf(target) - Vec2(kRowCentre, 0)) / graphConent->size();
    // Where all columns fit, going sideways would only hide one.
    const float columnsWidth = spacing.x * model->baseLength * graphConent->localScale().x;
    if (columnsWidth <= scrollRect->viewport().size().x) place.x = kBottomMiddle.x;
    scrolling = StartRoutine(ScrollTower(kBottomMiddle, glm::clamp(place, 0.f, 1.f)));
}

Routine RaidGraphView::ScrollTower(Vec2 startPoint, Vec2 endPoint) {
    const float way = std::abs(endPoint.y - startPoint.y);
    // The divisor cannot be 0, because a way above the limit needs one end above it. From a start
    // at height 0 the quotient is 1, so a long way takes the whole maxScrollTime.
    const float duration =
        way > kShortWay ? maxScrollTime * way / std::max(startPoint.y, endPoint.y) : kShortWaySeconds;
    // A drag ends the scroll for good, so that it does not work against the player's finger.
    for (float elapsed = 0; elapsed < duration && !scrollRect->isDragging(); elapsed += Time::delta()) {
        const float done = Math::SmoothStep(0, 1, scrollCurve.Evaluate(elapsed / duration));
        scrollRect->SetNormalizedPosition(glm::mix(startPoint, endPoint, done));
        co_await NextFrame();
    }
}
