#include "guilds/raids/model/RaidGraphModel.h"

#include "missions/idle/OfflineProgress.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "rewards/model/Reward.h"
#include "state/save/GameStateManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"

namespace {

constexpr int kInitialSlots = 128;
constexpr int kHighestIndex = 65'535;

std::unique_ptr<NodeModelBase> MakeNode(Raids::NodeType type, const RaidGridNode& record) {
    switch (type) {
        case Raids::NodeType::Barrier: return std::make_unique<BarrierNodeModel>(record.barrier_id);
        case Raids::NodeType::Mission: return std::make_unique<MissionNodeModel>(record.mission_id);
        case Raids::NodeType::Reward: return std::make_unique<RewardNodeModel>(record);
        default: return std::make_unique<EmptyNodeModel>();
    }
}

void PayStages(Mission& mission, bool evenThoseAhead) {
    const auto rewards = Mission::WithoutGold(mission.CollectAllBreadcrumbsLeft(evenThoseAhead));
    if (rewards.empty()) return;
    // The news that the raid has ended may wait behind it.
    PopupReferences::instance()->ShowRewardsPopup(rewards, [] { QueuePopupManager::instance()->ShowPopup(); });
}

}  // namespace

Mission* MissionNodeModel::missionModel() const {
    return MissionManager::exists() ? MissionManager::FindMission(missionId) : nullptr;
}

void MissionNodeModel::ResetNode() const {
    if (Mission* mission = missionModel()) mission->ResetTowerAndRaidMission();
}

void MissionNodeModel::PayNode() const {
    Mission* mission = missionModel();
    if (!mission || !mission->started()) return;
    PayStages(*mission, true);
    ResetNode();
    GameStateManager::Instance()->RequestSave();
}

void MissionNodeModel::PayUncollected(DateTime) const {
    Mission* mission = missionModel();
    if (!mission || !mission->started()) return;
    CreditAbsence(*mission);
    PayStages(*mission, false);
}

MiningMission* BarrierNodeModel::barrierModel() const {
    return MiningManager::exists() ? MiningManager::instance()->miningMissions.ValueOr(barrierId).get() : nullptr;
}

void BarrierNodeModel::ResetNode() const {
    if (MiningMission* mine = barrierModel()) mine->ResetRaidMission();
}

void BarrierNodeModel::PayNode() const {
    if (const MiningMission* mine = barrierModel(); mine && mine->started)
        MiningManager::instance()->FinishMission(barrierId);
}

void BarrierNodeModel::PayUncollected(DateTime raidEnd) const {
    if (const MiningMission* mine = barrierModel(); mine && mine->WaitedBy(raidEnd)) PayNode();
}

RewardNodeModel::RewardNodeModel(const RaidGridNode& record) {
    const auto type = TryParseEnum<RewardType>(record.reward_type);
    if (!type) return;
    reward = std::make_shared<Reward>(*type, "", static_cast<float>(record.value));
    for (const std::string& tag : {record.reward_tag1, record.reward_tag2, record.reward_tag3, record.reward_tag4}) {
        if (!tag.empty()) reward->tags.push_back(tag);
    }
}

RaidGraphModel::RaidGraphModel(const RaidGrid& grid) : nodes(kInitialSlots) {
    for (const RaidGridNode& record : grid.nodes) Add(record);
    for (const auto& [from, to] : grid.edges) {
        if (GetNode(from) && GetNode(to)) nodes[from]->indexLink.Add(to);
    }
}

void RaidGraphModel::Add(const RaidGridNode& record) {
    if (record.index < 0 || record.index > kHighestIndex || GetNode(record.index)) return;
    while (record.index >= Count()) nodes.resize(nodes.size() * 2);
    maxIndex_ = std::max(maxIndex_, record.index);
    const auto type = TryParseEnum<Raids::NodeType>(record.node_type);
    if (type) ++numberOfPlayableNode;
    nodes[record.index] = MakeNode(type.value_or(Raids::NodeType::None), record);
    nodes[record.index]->index = record.index;
}

Mission* RaidGraphModel::MissionAt(int index) const {
    const auto* node = GetNodeAs<MissionNodeModel>(index);
    return node ? node->missionModel() : nullptr;
}

MiningMission* RaidGraphModel::SupplyRunAt(int index) const {
    const auto* node = GetNodeAs<BarrierNodeModel>(index);
    return node ? node->barrierModel() : nullptr;
}

void RaidGraphModel::PayNode(int index) const {
    if (const NodeModelBase* node = GetNode(index)) node->PayNode();
}

void RaidGraphModel::ResetNodes() const {
    for (const auto& node : nodes) {
        if (!node) continue;
        node->ResetNode();
        // Not whenever a node is given up, or its stages would pay again in the same raid.
        if (Mission* mission = MissionAt(node->index)) mission->UnclaimBreadcrumbs();
    }
}

void RaidGraphModel::PayAndResetNodes(DateTime raidEnd) const {
    for (const auto& node : nodes) {
        if (node) node->PayUncollected(raidEnd);
    }
    ResetNodes();
}
