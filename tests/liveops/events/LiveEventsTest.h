/*
 * Gives the event tests a common fixture that puts made-up content in place of the server's and
 * then drives it. A test launches, publishes records built with the row helpers, pushes progress
 * and claims tasks or tiers, and reads the result through EventsManager. The helpers work on the
 * game's own shared managers, so what one call changes is there for the next.
 */
#pragma once

#include "engine/codec/Records.h"
#include "engine/time/Clock.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/events/screens/EventTypes.h"
#include "missions/model/MissionManager.h"
#include "online/content/ContentRecords.h"
#include "online/session/OnlineManager.h"
#include "support/GearTest.h"

// The real game with events unlocked: the shipped ones, or those that a test publishes in their place.
class LiveEventsTest : public GearTest {
protected:
    using ETasks = Gravewild::Events::ETasks;
    using Record = GvOnline::EventModel;

    void LaunchWithEvents() {
        Launch();
        Finish(MissionId::Burlington);
        AwaitEvents();
    }
    static void AwaitEvents() {
        RunUntil(EventsManager::AreEventsUnlocked_FtueHack);
        EventsManager::RefreshEvents();
        RunFor(0.1);
    }
    // Sets the flag alone; nothing is announced or refreshed from here.
    static void Finish(std::string_view missionId) { MissionManager::FindMission(missionId)->save->finished = true; }

    // Replaces the server's content. An event that the server has no rule for runs from now on, for 30 days.
    static void Publish(List<Record> records) {
        const OnlineManager& online = *OnlineManager::instance();
        // Writes into the manager's own list, so the runs added here remain for later calls. The
        // check for an existing rule keeps a second Publish() of the same id from adding another
        // run.
        auto& runs = const_cast<List<ScheduleInstance>&>(*online.GetScheduling());
        for (const Record& record : records) {
            if (std::ranges::count(runs, record.id, &ScheduleInstance::item_id) > 0) continue;
            ScheduleInstance& run = runs.emplace_back();
            run.id = runs.count();
            run.item_id = record.id;
            // A start in the past makes the run active at once.
            run.start_at = Clock::UtcNow() - TimeSpan::FromMinutes(1);
            run.end_at = run.start_at + TimeSpan::FromDays(30);
        }
        std::dynamic_pointer_cast<GvOnline::EventsPayload>(online.GetContentCache(ContentKeysEnum::Events))->data =
            std::move(records);
        // The payload has to be replaced before the callback and the refresh, or they would work
        // on the old records.
        GlobalCallbacks::OnContentRefreshed.NotifyAction(ContentKeysEnum::Events);
        EventsManager::RefreshEvents();
    }

    static GvOnline::EventTask TaskRow(int index, ETasks kind, std::string target, std::string tags = "",
                                       int points = 10) {
        return {.index = index, .type = EnumName(kind), .tag1 = target, .tag2 = tags, .reward = points};
    }
    static GvOnline::EventReward Tokens(int index, int points, int amount, std::string restriction = "") {
        return {.index = index,
                .points_needed = points,
                .reward_type = "Token",
                .tag1 = ItemIds::kToken,
                .value = amount,
                .restriction = restriction};
    }
    // One task of ten points for five kills, and one tier of 70 tokens for those points.
    static Record Simple(std::string id) {
        return {.id = id, .tasks = {TaskRow(1, ETasks::ETask_Kill_X_Zombies, "5")}, .rewards = {Tokens(1, 10, 70)}};
    }

    static void Kill(int zombies) {
        for (int i = 0; i < zombies; ++i) EventsManager::PushSaveForType(ETasks::ETask_Kill_X_Zombies);
    }
    static SharedEventSave SaveOf(std::string_view eventId) { return EventsManager::GetEventSave(eventId); }
    // Matches on the number alone, so the tasks of an event need distinct numbers, whatever their
    // kinds.
    static const TaskModel& TaskOf(std::string_view eventId, int number) {
        for (const auto& [uid, task] : EventsManager::GetEvent(eventId)->eventTasksDict) {
            if (uid.number == number) return *task;
        }
        throw GameError("there is no such task");
    }
    static std::string Progress(std::string_view eventId, int number = 1) {
        return EventsManager::GetTaskProgress(TaskOf(eventId, number).UniqueId)->ProgressVal1;
    }
    // Goes straight to the save; this helper does not check whether the target was reached.
    static void ClaimTask(std::string_view eventId, int number = 1) {
        SaveOf(eventId)->OnTaskProgressClaimed(TaskOf(eventId, number).UniqueId);
    }
    // The position counts the event's definitions in their sorted order, not the rows of the
    // record. The result is null when the tier cannot be claimed.
    static std::shared_ptr<Reward> ClaimTier(std::string_view eventId, int position = 0) {
        return SaveOf(eventId)->ClaimReward(*EventsManager::GetEvent(eventId)->rewardsDefinitions[position]);
    }
    static List<std::string> Active() { return EventsManager::GetActiveEvents().Keys(); }
    static List<std::string> Previewed() { return EventsManager::GetPreviewEvents().Keys(); }
    static int64_t tokens() { return wallet().Item(ItemIds::kToken); }
};
