#include "core/tables/LiveOpsTables.h"
#include "engine/codec/Records.h"
#include "liveops/towers/Graph.h"
#include "liveops/towers/TobSaveObject.h"
#include "rewards/model/Reward.h"
#include "support/EngineTest.h"

namespace {

class TowerGraph : public EngineTest {
protected:
    static std::shared_ptr<TowerEvent::Graph> Build(std::string_view nodes, std::string_view paths = "") {
        ToBNodesData::Substitute(
            fmt::format("ID,Node_Def,Node_Type,Barrier_ID,Reward_Type,Reward_Tag2,Value,First_Node\n{}", nodes));
        ToBConnectionsData::Substitute(fmt::format("ID,Con_Source,Con_Dest\n{}", paths));
        return TowerEvent::Graph::ConstructGraph(9, "A", ToBNodesData::Get(), ToBConnectionsData::Get(), "9", "tower");
    }
};

}  // namespace

TEST_F(TowerGraph, TakesTheUsableRowsOfItsOwnName) {
    const auto graph = Build(
        "A,5,Barrier,First,,,0,0\nA,5,Barrier,Second,,,0,1\nA,6,Reward,,Token,Item_001_Token,40,0\n"
        "A,7,None,,,,0,0\nA,8,Reward,,,,5,0\nB,9,Barrier,Other,,,0,0\nA,200,Barrier,Far,,,0,0");
    EXPECT_EQ(graph->Count(), 201);
    ASSERT_EQ(graph->Nodes().count(), 3);
    EXPECT_EQ(graph->GetNode(5)->As<TowerEvent::NodeDataBarrier>()->missionId, "First");
    EXPECT_FALSE(graph->GetNode(5)->Locked);
    EXPECT_TRUE(graph->GetNode(6)->Locked);
    EXPECT_EQ(graph->GetNode(5)->Floor(), 1);
    EXPECT_EQ(graph->GetNode(6)->Floor(), 2);
    const Reward& reward = *graph->GetNode(6)->As<TowerEvent::NodeDataReward>()->reward;
    EXPECT_EQ(reward.tags, List<std::string>{"Item_001_Token"});
    EXPECT_EQ(reward.value, 40);
}

TEST_F(TowerGraph, ASaveOpensOnlyWhatItsFinishedNodesPointTo) {
    const auto graph = Build("A,1,Barrier,a,,,0,0\nA,2,Barrier,b,,,0,0\nA,3,Barrier,c,,,0,0\nA,4,Barrier,d,,,0,0",
                             "A,1,2\nA,2,3\nA,3,4\nA,2,77\nB,2,4");
    auto save = FromJson<TobSaveObject>(R"({"graphSave": [null, {"nodeIndex": 2, "finished": true},
        {"nodeIndex": 3, "finished": false}, {"nodeIndex": 300, "finished": true}]})");
    graph->LoadProgressForGraph(save);
    EXPECT_TRUE(graph->GetNode(1)->Locked);
    EXPECT_TRUE(graph->GetNode(2)->Finished);
    EXPECT_TRUE(graph->GetNode(3)->IsOpen());
    EXPECT_TRUE(graph->GetNode(4)->Locked);

    for (TowerEvent::Node* node : graph->Nodes()) node->FinishNode(false);
    EXPECT_TRUE(graph->IsGraphFinished());
    EXPECT_FALSE(graph->CheckLastFloorFinished());
}
