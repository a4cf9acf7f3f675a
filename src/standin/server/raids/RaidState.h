#pragma once

#include "engine/base/OrderedMap.h"
#include "guilds/raids/model/RaidRecords.h"
#include "standin/server/SimulatedPlayers.h"

// A raid's definition, with the searches that the server makes in its graph.
class RaidLayout {
public:
    explicit RaidLayout(RaidGrid definition);

    const RaidGridNode& Node(int index) const { return nodes.At(index); }
    List<int> NodeIndices() const { return nodes.Keys(); }
    // Where one goes on from a node, or starts from kNowhere. Empty at the top.
    List<int> Next(int index) const { return links.ValueOr(index); }
    int RowOf(int index) const { return (index - 1) / std::max(grid.base_length, 1); }
    int Rows() const;
    static bool IsSupplyRun(const RaidGridNode& node) { return node.node_type == EnumName(Raids::NodeType::Barrier); }

    static constexpr int kNowhere = -1;

    const RaidGrid grid;

private:
    OrderedMap<int, RaidGridNode> nodes;
    OrderedMap<int, List<int>> links;
};

// A member of a battlegroup.
struct Raider {
    // The last node that they completed.
    int Foothold() const { return path.empty() ? RaidLayout::kNowhere : path.back(); }
    // Where they look for their next node from. Simulated members also go back for what was left behind.
    int Origin() const { return SimulatedPlayers::Owns(playerId) ? RaidLayout::kNowhere : Foothold(); }
    bool IsEngaged() const { return node != RaidLayout::kNowhere; }

    FIELDS(playerId, token, path, node, lastCompletion, busyUntil)

    std::string playerId, token;
    List<int> path;
    int node = RaidLayout::kNowhere;
    // The answer to their completion, until they start another node.
    std::optional<PlayerGraphStateWithDetails> lastCompletion;
    // When a simulated member ends their node or their rest.
    DateTime busyUntil;
};

// A battlegroup, which has a graph of its own to clear.
struct RaidTeam {
    NodeState& Node(int index) { return *std::ranges::find(nodes, index, &NodeState::index); }
    NodeState::StateEnum StateOf(int index) const { return const_cast<RaidTeam*>(this)->Node(index).state; }
    int Count(NodeState::StateEnum state) const;
    // The first nodes beyond that one which are not completed: one walks through what others have cleared.
    List<int> Reachable(const RaidLayout& layout, int from) const;
    PlayerGraphState GraphStateOf(const RaidLayout& layout, const Raider& raider) const;

    FIELDS(id, members, nodes, progress)

    std::string id;
    List<Raider> members;
    List<NodeState> nodes;
    // By node index.
    OrderedMap<std::string, OfflineProgressDatabaseNode> progress;
};

// All that the server knows of a started raid, but for its scores.
struct RaidState {
    struct Place {
        RaidTeam* team = nullptr;
        Raider* raider = nullptr;
    };

    // Empty for a player who has joined no team.
    Place PlaceOf(std::string_view playerId);
    float Completion() const;

    FIELDS(id, guildId, gridId, startedAt, endsAt, ended, teams)

    std::string id;
    int64_t guildId = 0;
    std::string gridId;
    DateTime startedAt, endsAt;
    bool ended = false;
    List<RaidTeam> teams;
};
