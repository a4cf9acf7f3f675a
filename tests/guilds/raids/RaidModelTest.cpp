#include "guilds/raids/client/RaidSave.h"
#include "guilds/raids/client/RaidServerEndpoints.h"
#include "guilds/raids/model/RaidModel.h"
#include "guilds/raids/model/RaidRewardModel.h"
#include "guilds/raids/model/RaidScore.h"
#include "rewards/model/Reward.h"
#include "support/EngineTest.h"

using testing::ElementsAre;

TEST(RaidModels, TheGraphTakesWhatItCanOfItsRecords) {
    const RaidModel raid(FromJson<RaidGrid>(R"({"duration_hours": 48, "nodes": [
        {"index": 7, "node_type": "Barrier", "barrier_id": "first"}, {"index": 7, "node_type": "Mission"},
        {"index": 1, "node_type": "mission"}, {"index": 2, "node_type": "None"}, {"index": 300, "node_type": "10"},
        {"index": 3, "node_type": "Reward", "reward_type": "Token", "reward_tag2": "tag", "value": 5},
        {"index": 4, "node_type": "Reward", "reward_type": "Moon"},
        {"index": -1, "node_type": "Mission"}, {"index": 65536, "node_type": "Mission"}],
        "edges": [{"from": 7, "to": 300}, {"from": 7, "to": 300}, {"from": 7, "to": 8}, {"from": 7, "to": 9000}]})"));
    const RaidGraphModel& graph = raid.graphModel;
    EXPECT_EQ(raid.durationSeconds, 172800);
    EXPECT_EQ(raid.baseLength, 1);
    EXPECT_EQ(raid.RestHours(), 4);
    EXPECT_EQ(graph.Count(), 512);
    EXPECT_EQ(graph.maxIndex(), 300);
    EXPECT_EQ(graph.GetNumberOfPlayableNodes(), 5);
    EXPECT_EQ(graph.GetNode(1)->nodeType(), Raids::NodeType::None);
    EXPECT_EQ(graph.GetNode(300)->nodeType(), Raids::NodeType::Mission);
    EXPECT_EQ(graph.GetNodeAs<BarrierNodeModel>(7)->barrierId, "first");
    EXPECT_THAT(graph.GetNode(7)->indexLink.items(), ElementsAre(300));
    EXPECT_THAT(graph.GetNodeAs<RewardNodeModel>(3)->reward->tags, ElementsAre("tag"));
    EXPECT_FALSE(graph.GetNodeAs<RewardNodeModel>(4)->reward);
    graph.ResetNodes();
}

TEST(RaidModels, TiersAreOrderedByNumberAndReachedByCompletion) {
    const RaidRewardModel rewards({"", {{2, 3, 0.9f}, {1, 3, 0.25f}, {1, 1, 0.75f}, {1, 2, 0.5f}}});
    EXPECT_EQ(rewards.tierDataList[0].tier, 1);
    EXPECT_FALSE(rewards.TierAt(0.2f));
    EXPECT_EQ(rewards.TierAt(0.25f)->tier, 3);
    EXPECT_EQ(rewards.TierAt(0.5f)->tier, 2);
    EXPECT_EQ(rewards.TierAt(1)->tier, 1);

    const List<RewardCashInterval> shares{{1, 1, 20}, {2, 3, 1.5f}};
    EXPECT_EQ(RewardCashInterval::CashForRank(shares, 1010, 3), 15);
    EXPECT_EQ(RewardCashInterval::CashForRank(shares, 1010, 4), 0);
}

TEST(RaidModels, ANodeScoresUpToDoubleForSpeed) {
    using enum RaidScoreKind;
    struct Case {
        RaidScoreKind kind;
        int progress, minutesPerStage, minutes, score;
    };
    const DateTime start(2030, 1, 1, 0, 0, 0, DateTimeKind::Utc);
    for (const Case& c : {Case{Mission, 10, 30, 150, 15},
                          {Mission, 10, 30, 900, 10},
                          {Mission, 10, 30, 0, 20},
                          {Mission, 10, 0, 0, 10},
                          {Mission, 10, 30, -9000, 20},
                          {Barrier, 240, 30, 240, 120},
                          {Barrier, 240, 30, 60, 210},
                          {RaidScoreKind{10}, 10, 30, 0, 0}})
        EXPECT_EQ(ComputeRaidNodeScore(c.progress, start, start.AddMinutes(c.minutes), c.kind, c.minutesPerStage),
                  c.score);
}

TEST(RaidModels, AnErrorRecordIsNeverASuccess) {
    const int cases[][3] = {{400, 5111, 5111}, {400, 4999, 0}, {400, 9000, 0},
                            {404, 5111, 0},    {408, 1, 15},   {429, 1, 20}};
    for (const auto& [code, errorCode, expected] : cases)
        EXPECT_EQ(RaidServerEndpoints::GetErrorCode(GvOnlineError{code, "", errorCode}), RaidError{expected});
}

TEST(RaidModels, TheSaveKeepsAllButItsToken) {
    SaveOwner owner;
    const auto save = RaidSave::CreateEmptySave(owner, "raid", "grid");
    EXPECT_FALSE(RaidSave::Deserialize(owner.diskSavesCache.At("raid")));
    save->LoadJoinedData("token");
    save->AddHeroCooldown({"hero", 5});
    save->RefreshSaveDictionary();
    EXPECT_EQ((*owner.diskSavesCache.At("raid"))["save"],
              R"({"raidData":{"graphId":"grid","raidId":"raid"},"heroCooldownList":[{"heroId":"hero",)"
              R"("heroCooldownExpire":5,"heroCooldownAdsExpire":-1}],"eventPopupShowed":false,"activeInNode":-1,)"
              R"("startedAtTs":0,"endsAt":-1})");
}
