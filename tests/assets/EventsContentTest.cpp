// What the shipped events must hold, beyond the names that the audit follows.

#include <gmock/gmock.h>

#include "core/locale/Locale.h"
#include "core/tables/GuideData.h"
#include "engine/base/Strings.h"
#include "engine/codec/Records.h"
#include "engine/time/Clock.h"
#include "liveops/events/screens/tasks/EventsTaskProgressUI.h"
#include "online/content/ContentRecords.h"
#include "rewards/model/Reward.h"
#include "standin/server/GameServer.h"
#include "standin/server/ServerWorld.h"
#include "support/GameTest.h"

namespace {

class EventsContent : public GameTest {
protected:
    static List<SharedEvent> Shipped() {
        List<SharedEvent> events;
        for (const auto& record : FromJson<GvOnline::EventsPayload>(Assets::Read("server/content/events.json")).data) {
            events.push_back(EventModel::CreateEventModelFromServerModel(record));
            EXPECT_EQ(events.back()->eventTasksDict.count(), record.tasks.count()) << record.id;
        }
        return events;
    }
    List<std::string> RunningAt(DateTime time) {
        List<std::string> ids;
        server().WithWorld([&](ServerWorld& world, DateTime) {
            for (const ScheduleInstance& run : world.schedule.ActiveRuns(ScheduleType::Event, time))
                ids.push_back(run.item_id);
        });
        return ids;
    }

    static void CheckTask(const TaskModel& task) {
        // Nothing feeds these.
        EXPECT_THAT(static_cast<int>(task.taskType()), testing::Not(testing::AnyOf(0, 3, 4, 5, 6, 7, 11, 29)));
        // Completion compares texts.
        if (const auto target = Strings::TryParse<int>(task.Value1)) EXPECT_EQ(std::to_string(*target), task.Value1);
        EXPECT_TRUE(task.infoString.IsValid());
        EXPECT_THAT(EventsTaskProgressUI::Describe(task) + task.Tooltip(), testing::HasSubstr("<color"));
    }
    static void CheckLadder(const EventModel& event) {
        EXPECT_TRUE(event.autoClaimTasks);
        OrderedSet<int> steps, thresholds;
        int sum = 0;
        for (const auto& task : event.TasksByNumber()) {
            steps.Add(sum += task->taskReward);
            EXPECT_EQ(task->Value1, std::to_string(sum));
        }
        for (const auto& tier : event.rewardsDefinitions) thresholds.Add(tier->rewardThreshold);
        EXPECT_EQ(steps.items(), thresholds.items());
        const bool isPass = event.layoutTheme == LayoutThemeType::eBattlepassEvent;
        EXPECT_EQ(GuideData::Get().BattlePass_SKU.Contains(event.BattlePassSku()), isPass);
    }
};

}  // namespace

TEST_F(EventsContent, EveryEventCanBeShownAndFinished) {
    Launch();
    const List<std::string> missingBefore = Locale::missingKeys().items();
    for (const SharedEvent& event : Shipped()) {
        SCOPED_TRACE(event->eventId);
        EXPECT_EQ(event->IsQuest(), Strings::Contains(event->eventId, fmt::format("{}_Quests", event->dependencyTag)));
        ASSERT_GE(event->rewardsDefinitions.count(), event->dependencyTag == "Daily" ? 5 : 1);
        int points = 0;
        for (const auto& [uid, task] : event->eventTasksDict) CheckTask(*task), points += task->taskReward;
        EXPECT_GE(points, event->rewardsDefinitions.back()->rewardThreshold);
        for (const auto& tier : event->rewardsDefinitions)
            EXPECT_NE(tier->progressReward->rewardType, RewardType::Invalid);
        if (event->layoutTheme != LayoutThemeType::eStandardEvent) CheckLadder(*event);

        event->PreloadAndCacheResources();
        RunFrame();
        EXPECT_TRUE(event->cachedBackground && event->cachedTile && (event->cachedCard || event->IsQuest()));
        EXPECT_EQ(event->cachedMapIcon != nullptr, event->mapIcon.IsValid());
    }
    EXPECT_EQ(Locale::missingKeys().items(), missingBefore);
}

TEST_F(EventsContent, ForYearsThereIsAlwaysOneOfEachKindAndEveryEventGetsItsTurn) {
    Launch();
    OrderedSet<std::string> seen;
    for (int hour = 0; hour < 3 * 365 * 24; hour += 7) {
        const List<std::string> running = RunningAt(Clock::UtcNow().AddHours(hour));
        for (const char* kind : {"Daily_Quests", "Weekly_Quests", "_GritUp", "Event_2", "Event_3"})
            ASSERT_EQ(std::ranges::count_if(running, [&](const auto& id) { return Strings::Contains(id, kind); }), 1)
                << kind << hour;
        for (const std::string& id : running) seen.Add(id);
    }
    List<std::string> shipped;
    for (const SharedEvent& event : Shipped()) {
        shipped.push_back(event->eventId);
        // One that recurs forgets that it was completed.
        if (!event->ActiveAfterEvent.empty()) EXPECT_EQ(event->ActiveAfterEvent, "Event_001_GritUp");
    }
    EXPECT_THAT(seen.items(), testing::UnorderedElementsAreArray(shipped));
}
