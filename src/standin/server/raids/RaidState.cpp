#include "standin/server/raids/RaidState.h"

RaidLayout::RaidLayout(RaidGrid definition) : grid(std::move(definition)) {
    for (const RaidGridNode& node : grid.nodes) {
        if (nodes.Add(node.index, node) && node.start_node) links[kNowhere].push_back(node.index);
    }
    for (const auto& [from, to] : grid.edges) {
        // Links lead upwards, so every walk ends.
        if (nodes.Contains(from) && nodes.Contains(to) && from < to) links[from].push_back(to);
    }
}

int RaidLayout::Rows() const {
    return nodes.empty() ? 0 : RowOf(std::ranges::max(NodeIndices())) + 1;
}

int RaidTeam::Count(NodeState::StateEnum state) const {
    return static_cast<int>(std::ranges::count(nodes, state, &NodeState::state));
}

List<int> RaidTeam::Reachable(const RaidLayout& layout, int from) const {
    List<int> met = layout.Next(from), open;
    for (int i = 0; i < met.count(); ++i) {
        if (StateOf(met[i]) != NodeState::StateEnum::Completed) {
            open.push_back(met[i]);
            continue;
        }
        for (const int next : layout.Next(met[i])) {
            if (!met.Contains(next)) met.push_back(next);
        }
    }
    open.Sort();
    return open;
}

PlayerGraphState RaidTeam::GraphStateOf(const RaidLayout& layout, const Raider& raider) const {
    PlayerGraphState state;
    state.completed_path = raider.path;
    state.reachable_nodes = Reachable(layout, raider.Origin());
    state.active_in_node = raider.IsEngaged();
    state.location = raider.IsEngaged() ? raider.node : raider.Foothold();
    return state;
}

RaidState::Place RaidState::PlaceOf(std::string_view playerId) {
    for (RaidTeam& team : teams) {
        const auto raider = std::ranges::find(team.members, playerId, &Raider::playerId);
        if (raider != team.members.end()) return {&team, &*raider};
    }
    return {};
}

float RaidState::Completion() const {
    int completed = 0, all = 0;
    for (const RaidTeam& team : teams) {
        completed += team.Count(NodeState::StateEnum::Completed);
        all += team.nodes.count();
    }
    return all == 0 ? 0 : static_cast<float>(completed) / static_cast<float>(all);
}
