/*
 * Checks the rules behind live events without their screens: how server records become
 * definitions, which events run or are only previewed, how tasks and tiers pay, and how progress
 * is stored. Most tests publish records, push kills or move the clock, and then ask EventsManager
 * or the event's save for the outcome. Tests of old saves feed in a JSON section before
 * publishing, so that stored progress meets the new content.
 */
#include <gmock/gmock.h>

#include "LiveEventsTest.h"
#include "engine/codec/Json.h"
#include "rewards/model/Reward.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum Gravewild::Events::ETasks;

class LiveEvents : public LiveEventsTest {
protected:
    // As if the game had started on a save with this section.
    static void Load(std::string_view section, List<Record> records) {
        EventsManager::InitGravewildEventsOffline(Json::Parse(section));
        Publish(std::move(records));
    }
    // Saves first and reads the section back, so the result is what was stored and not what memory
    // holds.
    static Value Stored(std::string_view eventId) {
        Save();
        return ReadSave()["EventsSave_v2"][eventId];
    }
};

}  // namespace

TEST_F(LiveEvents, ARecordBecomesADefinition) {
    Launch();
    Record record = Simple("Event_002_GritUp2");
    record.title.strings.en_US = "<color=red>Big\n day</color>";
    record.active_after_event = "Other";
    record.active_after_mission = "ALWAYS_ACTIVE";
    record.featured2 = "Item_012_Sim";
    // Only the first row with index 1 survives, so its target stays 5. ETask_Dance and 9999 name
    // no known kind and are dropped, while the bare number 9 is accepted as ETask_Beat_X_Waves:
    // two tasks are left.
    record.tasks.Append({TaskRow(1, ETask_Kill_X_Zombies, "9"),
                         {.index = 2, .type = "ETask_Dance"},
                         {.index = 3, .type = "9999"},
                         {.index = 4, .type = "9"}});
    record.rewards = {Tokens(1, 300, 1), Tokens(2, 100, 1, "Battlepass"), Tokens(3, 200, 1, "Nonsense")};

    const SharedEvent event = EventModel::CreateEventModelFromServerModel(record);
    EXPECT_EQ(event->EventTitleCapsNoColor(), "BIG DAY");
    EXPECT_EQ(event->ActiveAfterEvent + event->ActiveAfterMission, "");
    EXPECT_THAT(event->featuredItemIds, ElementsAre("Item_012_Sim"));
    EXPECT_EQ(event->eventTasksDict.count(), 2);
    EXPECT_EQ(event->GetFirstTask(ETask_Kill_X_Zombies)->Value1, "5");
    EXPECT_EQ(event->GetTask(ETask_Beat_X_Waves, 4)->Tooltip(), "No server tooltip error");
    // Definitions are sorted by threshold, 100, 200, 300, and not by index; an unknown restriction
    // counts as None.
    EXPECT_EQ(event->rewardsDefinitions[0]->restriction, RewardRestriction::Battlepass);
    EXPECT_EQ(event->rewardsDefinitions[1]->restriction, RewardRestriction::None);
    EXPECT_EQ(event->rewardsDefinitions[2]->rewardThreshold, 300);

    // The event's id can replace the server's value: the same 5 shards become 800 for V3 and 400
    // for V4, and stay 5 without a suffix.
    const GvOnline::EventReward shards{.reward_type = "Hero", .tag1 = "H_002_Shreveport", .value = 5};
    EXPECT_EQ(RewardModel::CreateRewardInternal("Event_101_Weekly_QuestsV3", shards)->value, 800);
    EXPECT_EQ(RewardModel::CreateRewardInternal("Event_101_Weekly_QuestsV4", shards)->value, 400);
    EXPECT_EQ(RewardModel::CreateRewardInternal("Event_101_Weekly_Quests", shards)->value, 5);
}

TEST_F(LiveEvents, NothingRunsUntilThePlayerIsPastTheFifthWave) {
    Launch();
    RunUntil([] { return EventsManager::IsRefreshAllowed() == EventsManager::RefreshAllowedState::CanRefresh; });
    // Wave 5 has to be tried first, because the unlock outlasts even a reset of the mission.
    // LaunchWithEvents() would not do here, as it finishes Burlington.
    for (const int wave : {5, 6}) {
        MissionManager::FindMission(MissionId::Burlington)->save->currentWaveForLevel = wave;
        EventsManager::RefreshEvents();
        EXPECT_EQ(EventsManager::AreQuestsActive(), wave == 6);
    }
    // A retreat begins the city anew.
    MissionManager::FindMission(MissionId::Burlington)->ResetMissionProgress();
    EXPECT_TRUE(EventsManager::AreEventsUnlocked_FtueHack());
}

TEST_F(LiveEvents, ConstraintsDecideWhatRunsAndWhatIsOnlyShown) {
    LaunchWithEvents();
    List<Record> records;
    for (const char* id : {"Open", "TooNew", "OtherGroup", "Sequel", "Later", "Hidden", "Outdated", "Begun"})
        records.push_back(Simple(id));
    records[1].min_version = "99.0.0";
    records[2].test_category = 2;
    records[3].active_after_event = "Open";
    records[3].tasks.push_back(TaskRow(2, ETasks::ETask_Complete_X_Mission, MissionId::Burlington));
    records[4].active_after_mission = records[5].active_after_mission = MissionId::Boston;
    records[5].preview_after_mission = MissionId::Boston;
    records[6].outdated_after_mission = records[7].outdated_after_mission = MissionId::Boston;
    Publish(records);
    // TooNew and Hidden are in neither list: one asks for a higher version, the other may not be
    // previewed before Boston is finished.
    EXPECT_THAT(Active(), ElementsAre("Open", "Outdated", "Begun"));
    EXPECT_THAT(Previewed(), ElementsAre("OtherGroup", "Sequel", "Later"));

    ClaimTask("Begun");
    ClaimTask("Open");
    // Finishing Boston starts Later and Hidden and retires Outdated, but Begun stays because it
    // has points. Claiming the only tier of Open completes it and so lets Sequel start.
    Finish(MissionId::Boston);
    ClaimTier("Open");
    EXPECT_THAT(Active(), ElementsAre("Open", "Sequel", "Later", "Hidden", "Begun"));
    EXPECT_EQ(Progress("Sequel", 2), MissionId::Burlington) << "done long ago";
}

TEST_F(LiveEvents, OfTwoQuestsOfAKindTheOneWithPointsStays) {
    LaunchWithEvents();
    Publish({Simple("Daily_A"), Simple("Weekly_and_Daily"), Simple("Weekly_B")});
    Kill(1);
    EXPECT_THAT(Active(), ElementsAre("Daily_A", "Weekly_B"));
    EXPECT_FALSE(SaveOf("Weekly_and_Daily"));

    ClaimTask("Daily_A");
    // Daily_New comes first in the content, yet Daily_A stays, as it already has points.
    Publish({Simple("Daily_New"), Simple("Daily_A")});
    EXPECT_THAT(Active(), ElementsAre("Daily_A"));
}

TEST_F(LiveEvents, TasksEarnPointsAndPointsEarnEachTierOnce) {
    LaunchWithEvents();
    Record record = Simple("Pass");
    record.rewards.push_back(Tokens(2, 10, 500, "Battlepass"));
    Publish({record});
    const int64_t before = tokens();
    // Two kills more than needed: progress stops at the target of 5. The tier still cannot be
    // claimed, since a finished task gives its points only once it is claimed itself.
    Kill(7);
    EXPECT_EQ(Progress("Pass"), "5");
    EXPECT_EQ(SaveOf("Pass")->HasSomethingToClaim(), 1);
    EXPECT_FALSE(ClaimTier("Pass"));

    ClaimTask("Pass");
    ClaimTask("Pass");
    EXPECT_EQ(SaveOf("Pass")->TotalProgress(), 10);
    EXPECT_TRUE(ClaimTier("Pass"));
    EXPECT_FALSE(ClaimTier("Pass"));
    EXPECT_FALSE(ClaimTier("Pass", 1));
    EXPECT_EQ(tokens() - before, 70);
    EXPECT_FALSE(SaveOf("Pass")->IsCompleted());

    // The second tier has had enough points since the task was claimed; the restriction alone held
    // back its 500 tokens, and with them completion.
    SaveOf("Pass")->UnlockRestriction(RewardRestriction::Battlepass);
    EXPECT_TRUE(ClaimTier("Pass", 1));
    EXPECT_EQ(tokens() - before, 570);
    EXPECT_TRUE(SaveOf("Pass")->IsCompleted());
}

TEST_F(LiveEvents, TheNextRunStartsAfreshAndPaysAgain) {
    LaunchWithEvents();
    const std::string id = "Event_101_Weekly_Quests";
    Record record = Simple(id);
    record.rewards.push_back({.index = 2, .points_needed = 10, .reward_type = "Weapon", .tag1 = "2Rare", .value = 1});
    Publish({record});
    for (int week = 0; week < 2; ++week) {
        const int64_t before = tokens();
        const int weaponsBefore = profile().wpData.count();
        EXPECT_EQ(Progress(id), "");
        Kill(5);
        ClaimTask(id);
        ClaimTier(id, 0);
        ClaimTier(id, 1);
        EXPECT_EQ(tokens() - before, 70);
        EXPECT_EQ(profile().wpData.count() - weaponsBefore, 1);
        // The claim yields a weapon, but the definition must still hold the general tag 2Rare,
        // because the next run pays from it again.
        EXPECT_EQ(EventsManager::GetEvent(id)->rewardsDefinitions[1]->progressReward->GetPrimaryTag(), "2Rare");
        Clock::Advance(TimeSpan::FromDays(7));
        EventsManager::RefreshEvents();
    }
}

TEST_F(LiveEvents, TheSectionKeepsItsKeysAndTheEventsThatItDoesNotKnow) {
    LaunchWithEvents();
    constexpr char kMap[] = R"({"CompletedTs": -1, "InstanceId": 0, "TotalProgress": 120, "Discovered": true,
        "TaskProgress": [{"EventId": "E", "TaskType": "ETask_Kill_X_Zombies", "TastkNo": 1, "ProgressValue1": "3",
                          "ProgressValue2": null, "Claimed": false, "Discovered": true}],
        "RewardProgress": [{"RewardThreshold": 10, "CalimedStatus": false}], "Battlepass": true})";
    // Doubled braces are fmt's escape for literal ones; kMap goes into the single pair. The keys
    // must be kept exactly as spelled, since the stored map is compared with the same text, and
    // Gone must come back though no content describes it.
    Load(fmt::format(R"({{"E": {}, "Gone": {{"Whatever": 1}}}})", kMap), {Simple("E")});
    EXPECT_EQ(Progress("E"), "3");
    EventsManager::MarkAsDirty(*SaveOf("E"));
    EXPECT_EQ(Stored("E"), Json::Parse(kMap));
    EXPECT_EQ(Stored("Gone"), Json::Parse(R"({"Whatever": 1})"));
}

TEST_F(LiveEvents, OldAndDamagedMapsAreBroughtInLine) {
    LaunchWithEvents();
    Load(R"({"Damaged": {"InstanceId": 1}, "NoMap": 7, "NoTiers": {"TotalProgress": 10},
             "Lapsed": {"TotalProgress": 10, "ExpirationTs": 1000},
             "Changed": {"TotalProgress": 2, "TaskProgress": [
                {"EventId": "Changed", "TaskType": "ETask_Beat_X_Waves", "TastkNo": 1, "ProgressValue1": "1", "ProgressValue2": null},
                {"EventId": "Changed", "TaskType": "ETask_Kill_X_Zombies", "TastkNo": 1, "ProgressValue1": "5",
                 "ProgressValue2": null, "Claimed": true}]}})",
         {Simple("Damaged"), Simple("NoMap"), Simple("NoTiers"), Simple("Lapsed"), Simple("Changed")});
    EXPECT_THAT(CrashlyticsManager::TakeReports(), Contains(HasSubstr("Damaged")));
    // Broken or expired maps start again from zero. NoTiers keeps its 10 points and can claim
    // although it stores no tiers.
    for (const char* id : {"Damaged", "NoMap", "Lapsed"}) EXPECT_EQ(SaveOf(id)->TotalProgress(), 0) << id;
    EXPECT_TRUE(ClaimTier("NoTiers"));
    // Both saved tasks have number 1, so the type has to tell them apart. The claimed one is worth
    // 10 points, which lifts the stored total of 2.
    EXPECT_EQ(Progress("Changed"), "5");
    EXPECT_EQ(SaveOf("Changed")->TotalProgress(), 10);
}

TEST_F(LiveEvents, ASaveFollowsNewContent) {
    LaunchWithEvents();
    Record record = Simple("E");
    record.tasks.push_back(TaskRow(2, ETask_Beat_X_Waves, "5"));
    Publish({record});
    Kill(2);
    // Replaces the wave task with a kill task worth 25 points. The 2 kills already made are kept
    // and grow to 3, while the new task finishes with the next kill, is claimed by itself and
    // passes the new tier's 20 points.
    record.tasks[1] = TaskRow(3, ETask_Kill_X_Zombies, "1", "", 25);
    record.rewards.push_back(Tokens(2, 20, 9));
    record.task_auto_claim = true;
    Publish({record});
    CrashlyticsManager::TakeReports();
    Kill(1);
    EXPECT_EQ(Progress("E", 1), "3");
    EXPECT_EQ(SaveOf("E")->TotalProgress(), 25);
    EXPECT_EQ(ClaimTier("E", 1)->value, 9);
    EXPECT_THAT(SaveOf("E")->GetAllTasksOfType(ETask_Beat_X_Waves), IsEmpty());
}

TEST_F(LiveEvents, ADelayedTaskCountsFromItsStartAndIsNewsUntilSeen) {
    LaunchWithEvents();
    Record record = Simple("E");
    record.tasks[0].delay_start_hours = 24;
    Publish({record});
    // Publish() starts the run a minute in the past, so 23 hours and a minute have passed here and
    // kills do not count yet; one more hour goes beyond the delay of 24.
    Clock::Advance(TimeSpan::FromHours(23));
    Kill(2);
    EXPECT_EQ(Progress("E"), "");
    Clock::Advance(TimeSpan::FromHours(1));
    Kill(1);
    EXPECT_EQ(Progress("E"), "1");
    // One kill of five is nothing to claim: the 1 is the task not yet seen, and OnTaskDiscovered()
    // clears it.
    EXPECT_EQ(SaveOf("E")->HasSomethingToClaim(), 1);
    SaveOf("E")->OnTaskDiscovered(*EventsManager::GetTaskProgress(TaskOf("E", 1).UniqueId));
    EXPECT_EQ(SaveOf("E")->HasSomethingToClaim(), 0);
}

TEST_F(LiveEvents, ProgressOutlastsALaunchAndEachLaunchCountsOnce) {
    LaunchWithEvents();
    Kill(3);
    Relaunch();
    AwaitEvents();
    EXPECT_EQ(Progress("Event_001_GritUp"), "3");

    Record record = Simple("E");
    record.tasks[0] = TaskRow(1, ETask_Login_X_Times, "5");
    Publish({record});
    // The launch took place before this event was published; staying in the game for another
    // minute must not count as a login.
    RunFor(61);
    EXPECT_EQ(Progress("E"), "");
}
