/*
 * Draws one node of a raid's graph and answers taps on it. Inititialize stores the state and drops
 * the old links, AddLink stores the new ones, and Refresh draws from what was stored, so it has to
 * come last. Each link's look follows from the states at its two ends and the player's own path. A
 * tap on a completed node opens the completion popup, and on another node the details of its
 * mission or supply run.
 */
#include "guilds/raids/screens/graph/RaidEntry.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidInstance.h"
#include "guilds/raids/screens/graph/NodeInfo.h"
#include "guilds/raids/screens/graph/RaidMissionProgress.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/mines/MiningMission.h"
#include "ui/widgets/GraphLink.h"

REGISTER_COMPONENT(RaidEntry)
REGISTER_ACTIONS(RaidEntry, OnPressed)

namespace {

// The range of the icon that takes a squad's colour begins here.
constexpr int kSquadIconLevel = 999;

// The first requirement that names a squad decides, and later ones are not looked at. Null means
// that none of them names one.
const SquadEntry* SquadOf(const Mission& mission) {
    for (const std::string& requirement : mission.entryRequirments()) {
        if (const SquadEntry* squad = HeroesManager::instance()->squadData->Find(requirement)) return squad;
    }
    return nullptr;
}

}  // namespace

std::string RaidEntry::CalculateNodeNameIndex(int index, int nodesPerRow) {
    // Indexes start at 1, hence the subtraction. With 3 nodes per row, index 8 gives column 7 % 3
    // = 1, "B", and row 7 / 3 + 1 = 3, so "B3".
    return fmt::format("{:c}{}", 'A' + (index - 1) % nodesPerRow, (index - 1) / nodesPerRow + 1);
}

RaidEntry::LinkLook RaidEntry::LookOfLink(const NodeState& from, const NodeState& to, const PlayerGraphState& player) {
    using enum NodeState::StateEnum;
    using enum LinkLook;
    const bool standsThere = player.location == to.index;
    const bool mayGo = player.reachable_nodes.Contains(to.index) && !player.active_in_node;
    const bool wentThere = player.completed_path.Contains(to.index);
    if (from.state == InProgress) return standsThere && mayGo ? Unlocked : Locked;
    if (from.state != Completed) return Locked;
    // From a node that others completed, the link is drawn as theirs only if its target is
    // completed too and is not on the player's path.
    if (!player.completed_path.Contains(from.index))
        return to.state == Completed && !wentThere ? FinishedByOthers : Locked;
    if (to.state == Completed) return wentThere ? Finished : Locked;
    // The second half keeps a link open once its target is entered. Say the player completed 1 and
    // may go to 4 or 5: both links are unlocked. After entering 4 the player is active, so mayGo
    // turns false, yet 1 to 4 stays unlocked while 1 to 5 locks.
    return mayGo || (to.state == InProgress && standsThere) ? Unlocked : Locked;
}

void RaidEntry::Inititialize(std::shared_ptr<RaidModel> raid, int nodeIndex, NosteStateInfo state,
                             const PlayerGraphState* own, bool isAvailableAtStart, bool canPlay) {
    model = std::move(raid);
    index = nodeIndex;
    live = std::move(state);
    playerGraphState = own ? std::optional(*own) : std::nullopt;
    availableAtStart = isAvailableAtStart;
    canPlayThisMission = canPlay;
    links.clear();
}

void RaidEntry::AddLink(const NodeState& target, GraphLink& link) {
    links.push_back({target, &link});
}

void RaidEntry::Refresh() {
    using enum NodeState::StateEnum;
    RefreshStartHere();
    RefreshLinks();
    nameText->SetText(CalculateNodeNameIndex(index, model->baseLength));
    checkmark->SetActive(Is(Completed));
    // Marks a mission that the player cannot play, and only while the node is free or has no live
    // state. On a taken or completed node the mark would say nothing useful.
    canPlayThisNodeImage->SetActive(!canPlayThisMission && (!live.nodeState || Is(Free)));
    // Only SetForMission sets this again. Without the reset, an entry reused for a supply run
    // would keep the squad border of its last mission.
    isSquadNode = false;
    raidMissionProgress->Initialize(live.playerId);

    if (Mission* mission = model->graphModel.MissionAt(index)) {
        SetForMission(*mission);
        if (Is(InProgress)) raidMissionProgress->StartRefreshOfflineIndicator(*mission, live.offlinePorgress);
    } else if (const MiningMission* run = model->graphModel.SupplyRunAt(index)) {
        ShowIcon(Raids::NodeType::Barrier);
        if (Is(InProgress)) raidMissionProgress->StartRefreshBarrierTime(*run, live.offlinePorgress);
    } else {
        ShowIcon(Raids::NodeType::None);
    }
    squadImageBorder->SetActive(isSquadNode);
}

void RaidEntry::RefreshStartHere() {
    const RaidInstance* raid = GuildsRaidsManager::instance()->RaidInstance_().get();
    const bool isNext =
        playerGraphState && !playerGraphState->active_in_node && playerGraphState->reachable_nodes.Contains(index);
    // A player with no room yet sees the mark on the nodes where a path may begin. After joining,
    // only the reachable nodes count.
    startButton->SetActive(isNext || (availableAtStart && !(raid && raid->joinedRoom())));
}

void RaidEntry::RefreshLinks() {
    using enum LinkLook;
    for (const auto& [target, link] : links) {
        // Without the player's own state or the node's live state there is nothing to compare, so
        // the links are drawn locked.
        switch (playerGraphState && live.nodeState ? LookOfLink(*live.nodeState, target, *playerGraphState) : Locked) {
            case Locked: link->SetLocked(); break;
            case Unlocked: link->SetUnlocked(); break;
            case Finished: link->SetFinished(); break;
            case FinishedByOthers: link->SetFinishedByOthers(); break;
        }
    }
}

void RaidEntry::ShowIcon(Raids::NodeType type, int stages) {
    auto icon = std::ranges::find_if(missionsIcons, [&](const MissionSprite& each) {
        // Both ends of the range belong to it. With icons for 1 to 3 and 4 to 6 stages, 5 stages
        // take the second, and 8 stages fall back to the first of the type.
        return each.type == type && each.lowLevel <= stages && stages <= each.highLevel;
    });
    if (icon == missionsIcons.end()) icon = std::ranges::find(missionsIcons, type, &MissionSprite::type);
    nodeImage->SetSprite(icon == missionsIcons.end() ? nullptr : icon->sprite);
    // Clears the tint that a squad may have left on a reused entry. SetForMission therefore
    // applies its colour after this call.
    nodeImage->SetColor(Colors::kWhite);
}

void RaidEntry::SetForMission(const Mission& mission) {
    const SquadEntry* squad = SquadOf(mission);
    isSquadNode = squad != nullptr;
    ShowIcon(Raids::NodeType::Mission, squad ? kSquadIconLevel : mission.nbLevels());
    if (!squad) return;
    nodeImage->SetColor(squad->color);
    squadImage->SetSprite(squad->icon);
}

void RaidEntry::OnPressed() {
    if (Is(NodeState::StateEnum::Completed)) return GuildsRaidsManager::instance()->ShowRaidNodeCompletePopup();
    HandleOnPress();
}

void RaidEntry::HandleOnPress() {
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    // The sprites and the colour are taken from what is drawn now, so Refresh must have run.
    // Without a squad the colour is white.
    NodeInfo info{.nodeNameIndex = CalculateNodeNameIndex(index, model->baseLength),
                  .nodeSprite = nodeImage->sprite(),
                  .squadSprite = isSquadNode ? squadImage->sprite() : nullptr,
                  .squadColor = nodeImage->color(),
                  .offlineProgress = live.offlinePorgress,
                  .playerId = live.playerId};
    if (const Mission* mission = model->graphModel.MissionAt(index)) {
        // A mission's progress is asked of raidMissionProgress, while a supply run passes on the
        // copy stored by Inititialize. A node with neither opens nothing.
        info.offlineProgress = raidMissionProgress->GetOfflineProgress();
        hub.ShowRaidMissionDetailPopup(mission->missionId(), info);
    } else if (const MiningMission* run = model->graphModel.SupplyRunAt(index)) {
        hub.ShowRaidMiningDetailPopup(run->missionId, info);
    }
}
