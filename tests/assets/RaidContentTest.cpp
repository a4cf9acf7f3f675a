#include "core/locale/Locale.h"
#include "guilds/raids/model/RaidModel.h"
#include "guilds/raids/model/RaidRewardModel.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/Mission.h"
#include "standin/server/raids/RaidState.h"
#include "support/GameTest.h"

namespace {

class RaidContentGuard : public GameTest {
protected:
    template <class Record>
    static List<Record> Shipped(std::string_view key) {
        return FromJson<ContentDocument<Record>>(Assets::Read(fmt::format("server/content/{}.json", key))).data;
    }

    void CheckNode(const RaidGridNode& node, const RaidGraphModel& graph) {
        const std::string id = node.mission_id + node.barrier_id;
        SCOPED_TRACE(id);
        EXPECT_TRUE(node.index >= 1 && ids.Add(id) && Locale::StringExists(id));
        if (const MiningMission* run = graph.SupplyRunAt(node.index)) {
            EXPECT_EQ(run->gameMode(), GameMode::Raid);
            EXPECT_EQ(node.length, run->timeToLoot * 60);
            return;
        }
        const Mission* mission = graph.MissionAt(node.index);
        ASSERT_TRUE(mission);
        EXPECT_EQ(mission->gameMode(), GameMode::Raid);
        EXPECT_EQ(node.length, mission->nbLevels());
        EXPECT_EQ(node.squad_node, !mission->model->entryRequirments.empty());
    }

    // Every node lies on a way from a start to the top, and nobody is led to where only a squad gets on.
    static void CheckPaths(const RaidLayout& layout) {
        OrderedSet<int> reached;
        List<int> origins = layout.NodeIndices();
        origins.push_back(RaidLayout::kNowhere);
        for (const int from : origins) {
            bool goesOn = from != RaidLayout::kNowhere && layout.RowOf(from) == layout.Rows() - 1;
            for (const int next : layout.Next(from)) {
                reached.Add(next);
                goesOn |= !layout.Node(next).squad_node;
            }
            EXPECT_TRUE(goesOn) << from;
        }
        EXPECT_EQ(reached.count(), layout.grid.nodes.count());
    }

    OrderedSet<std::string> ids;
};

}  // namespace

TEST_F(RaidContentGuard, EveryRaidCanBePlayedToItsTopAndPays) {
    Launch();
    const auto grids = Shipped<RaidGrid>("raid_grids");
    const auto templates = Shipped<RaidRewards>("raid_rewards");
    ASSERT_EQ(grids.count(), 6);
    for (const RaidGrid& grid : grids) {
        SCOPED_TRACE(grid.id);
        const RaidLayout layout(grid);
        const RaidGraphModel graph(grid);
        EXPECT_EQ(Locale::GetString(grid.id), grid.name);
        EXPECT_EQ(grid.difficulty, &grid - grids.data());
        EXPECT_LE(grid.base_length, 26);
        for (const RaidGridNode& node : grid.nodes) CheckNode(node, graph);
        CheckPaths(layout);

        for (int rank = 1; rank <= 24; ++rank)
            EXPECT_GT(RewardCashInterval::CashForRank(grid.reward_cash_intervals, grid.reward_cash, rank), 0);
        const auto rewards = std::ranges::find(templates, grid.reward_template_id, &RaidRewards::id);
        ASSERT_NE(rewards, templates.end());
        for (const RaidReward& prize : rewards->rewards)
            EXPECT_EQ(std::ranges::count(ItemIds::kFixed, prize.reward_tag1), 1);
        const float ownPath = static_cast<float>(layout.Rows()) / (grid.nodes.count() * grid.battlegroups_count);
        EXPECT_TRUE(RaidRewardModel(*rewards).TierAt(ownPath));
    }
}
