#include <gtest/gtest.h>

#include "guilds/raids/screens/graph/RaidEntry.h"
#include "guilds/raids/screens/graph/RaidProgressEstimates.h"

TEST(RaidGraphLook, NodesAreNamedByColumnAndRow) {
    for (const auto& [index, perRow, name] :
         {std::tuple{1, 3, "A1"}, {3, 3, "C1"}, {8, 3, "B3"}, {4, 4, "D1"}, {5, 4, "A2"}, {12, 4, "D3"}})
        EXPECT_EQ(RaidEntry::CalculateNodeNameIndex(index, perRow), name);
}

TEST(RaidGraphLook, ALinkShowsWhereThePlayerWentAndMayGo) {
    using enum NodeState::StateEnum;
    using enum RaidEntry::LinkLook;
    struct Case {
        int from;
        NodeState::StateEnum fromState;
        int to;
        NodeState::StateEnum toState;
        RaidEntry::LinkLook whenFree, whenEngaged;
    };
    PlayerGraphState player;
    player.completed_path = {2, 7};
    player.reachable_nodes = {5, 6};
    player.location = 5;
    for (const Case& each : {Case{2, Completed, 5, Free, Unlocked, Locked},
                             {2, Completed, 5, InProgress, Unlocked, Unlocked},
                             {2, Completed, 6, InProgress, Unlocked, Locked},
                             {2, Completed, 7, Completed, Finished, Finished},
                             {2, Completed, 8, Completed, Locked, Locked},
                             {2, Completed, 8, Free, Locked, Locked},
                             {3, Completed, 8, Completed, FinishedByOthers, FinishedByOthers},
                             {3, Completed, 7, Completed, Locked, Locked},
                             {3, Completed, 6, Free, Locked, Locked},
                             {3, InProgress, 5, Free, Unlocked, Locked},
                             {3, InProgress, 6, Free, Locked, Locked},
                             {3, Free, 5, Free, Locked, Locked}}) {
        const NodeState from{.index = each.from, .state = each.fromState}, to{.index = each.to, .state = each.toState};
        for (const bool engaged : {false, true}) {
            player.active_in_node = engaged;
            EXPECT_EQ(RaidEntry::LookOfLink(from, to, player), engaged ? each.whenEngaged : each.whenFree)
                << each.from << " to " << each.to << ", engaged " << engaged;
        }
    }
}

// At stage 3 of a mission with five waves a stage, ten seconds a wave, and strength for four stages more.
TEST(RaidGraphLook, AnotherMembersMissionMovesOnAtItsPaceUntilItIsStuck) {
    OfflineProgressDatabaseNode report{
        .mission = MissionOfflineProgress{{.level_reached = 3, .offline_pace = 10},
                                          {.level_reached = 7, .level_count = 4, .wave_count = 20}},
        .timestamp = 1000};
    const auto after = [&](int seconds) { return MissionEstimate::From(report, 5, 1000 + seconds); };
    EXPECT_EQ(after(49)->stagesCleared(), 2);
    EXPECT_EQ(after(120)->stagesCleared(), 4);
    EXPECT_FALSE(after(120)->IsBlocked());
    EXPECT_EQ(after(9999)->stagesCleared(), 6);
    EXPECT_TRUE(after(9999)->IsBlocked());

    // Two waves are left of the stage under way, so it ends after 20 seconds.
    report.mission->max_progression_info.wave_count = 17;
    MissionEstimate running = *after(0);
    for (const int expected : {2, 2, 2, 3}) {
        running.Step();
        EXPECT_EQ(running.stagesCleared(), expected);
    }

    report.mission->last_progression_info.offline_pace = 0;
    EXPECT_FALSE(after(10));
    report.mission.reset();
    EXPECT_FALSE(after(10));
}

TEST(RaidGraphLook, ASupplyRunIsFinishedAtItsLastSecond) {
    EXPECT_FLOAT_EQ((SupplyRunClock{15, 60}.Fill()), 0.25f);
    EXPECT_FALSE((SupplyRunClock{59, 60}.IsFinished()));
    EXPECT_TRUE((SupplyRunClock{60, 60}.IsFinished()));
    EXPECT_FLOAT_EQ((SupplyRunClock{0, 0}.Fill()), 1);
}
