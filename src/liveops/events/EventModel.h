#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/events/GlobalCallbacks.h"
#include "engine/base/OrderedMap.h"
#include "liveops/events/ETasks.h"
#include "online/content/ScheduleModel.h"
#include "online/content/ServerString.h"

namespace GvOnline {
struct EventModel;
struct EventReward;
struct EventTask;
}  // namespace GvOnline

namespace GlobalCallbacks {

inline bool operator==(const TaskUniqueId& a, const TaskUniqueId& b) {
    return a.number == b.number && a.kind == b.kind && a.eventId == b.eventId;
}

}  // namespace GlobalCallbacks

template <>
struct std::hash<GlobalCallbacks::TaskUniqueId> {
    size_t operator()(const GlobalCallbacks::TaskUniqueId& uid) const { return static_cast<size_t>(uid.number); }
};

namespace Gravewild::Events {

using GlobalCallbacks::TaskUniqueId;

ENUM(BorderThemeEnum, Blue, Orange);
ENUM(LayoutThemeType, eStandardEvent = 0, eGatchaEvent = 5, eBattlepassEvent = 10);
ENUM(RewardRestriction, None, Battlepass);
enum class EventAvailability { Preview, Active };

// What an event's id contains when it is a quest of that kind.
inline constexpr std::string_view kDailyTag = "Daily", kWeeklyTag = "Weekly";

// Nothing for a text that is neither the name nor the number of a kind.
std::optional<ETasks> ParseTaskKind(std::string_view text);

// One thing to do in an event. Claiming it earns the event's points.
struct TaskModel {
    // Null for a row of an unknown kind.
    static std::shared_ptr<TaskModel> CreateTaskModel(const std::string& eventId, const GvOnline::EventTask& row);

    const std::string& EventId() const { return UniqueId.eventId; }
    ETasks taskType() const { return UniqueId.kind; }
    int taskNumber() const { return UniqueId.number; }
    void LoadStartTime(DateTime eventStart);
    // A task that starts late is news until the player has seen it.
    bool requiresUiDiscoverFlag() const { return delayHours > 0; }
    std::string Tooltip() const;

    TaskUniqueId UniqueId{};
    // The target or the id to match, and the tags that count, separated by commas.
    std::string Value1, Value2;
    // What the task's text shows for them: numbers, or locale keys.
    std::string LocaleVal1, LocaleVal2;
    std::string infoTag;
    ServerString infoString;
    std::string featuredItemId;
    ServerString featuredItemString;
    int taskReward = 0;
    int64_t delayHours = 0;
    DateTime startTime = DateTime::Max();
};

// One tier of an event: a reward for a total of points.
struct RewardModel {
    static std::shared_ptr<RewardModel> CreateEventModel(std::string_view eventId, const GvOnline::EventReward& row);
    static std::shared_ptr<Reward> CreateRewardInternal(std::string_view eventId, const GvOnline::EventReward& row);

    // Only ever shown. A claim pays a copy, since the definition outlives the event's run.
    std::shared_ptr<Reward> progressReward;
    int rewardThreshold = 0;
    int rewardNo = 0;
    RewardRestriction restriction = RewardRestriction::None;
};

// The definition of one live event, as the server's content gives it. The player's progress is in its EventSave.
struct EventModel : std::enable_shared_from_this<EventModel> {
    using Tasks = OrderedMap<TaskUniqueId, std::shared_ptr<TaskModel>>;

    static std::shared_ptr<EventModel> CreateEventModelFromServerModel(const GvOnline::EventModel& record);
    // In capitals, on one line and without its colours.
    static std::string ProcessEventTitle(std::string_view text);

    void RefreshSchedule(List<ScheduleInstance> instances);
    void PreloadAndCacheResources();

    // Quests are on the daily and weekly tabs; every other event is a card of the events menu.
    bool IsQuest() const { return !dependencyTag.empty(); }
    bool GameVersionSupported() const;
    std::string EventTitle() const;
    std::string EventTitleCapsNoColor() const { return ProcessEventTitle(EventTitle()); }
    std::string EventDescription() const { return description.GetString(); }
    // Empty for an event without a pass.
    const std::string& BattlePassSku() const { return battlepassSku; }

    // These give null when there is none.
    TaskModel* GetTask(const TaskUniqueId& uid) const;
    TaskModel* GetTask(ETasks kind, int number) const { return GetTask({eventId, kind, number}); }
    TaskModel* GetFirstTask(ETasks kind) const;
    List<std::shared_ptr<TaskModel>> TasksByNumber() const;

    ScheduleModel scheduleModel;
    BorderThemeEnum borderTheme = BorderThemeEnum::Orange;
    std::string eventId;
    ServerString title, description;
    int uiPriority = 0;
    int testCategory = 0;
    std::string eventCaretIcon;
    // Ids of events and missions; an empty one is no constraint.
    std::string ActiveAfterEvent, ActiveAfterMission, OutdatedAfterMission, PreviewAfterMission, PreviewAfterEvent;
    int ActiveAfterFtueStep = 0;
    // Of the events that share one, only one is active at a time.
    std::string_view dependencyTag;
    std::string minVersion;
    // In the server's order.
    Tasks eventTasksDict;
    // By threshold.
    List<std::shared_ptr<RewardModel>> rewardsDefinitions;
    LayoutThemeType layoutTheme = LayoutThemeType::eStandardEvent;
    std::string battlepassSku;
    bool autoClaimTasks = false;
    ServerSprite cardSprite, backgroundSprite, tilePattern, mapIcon;
    // Null until they have loaded.
    const Sprite* cachedCard = nullptr;
    const Sprite* cachedBackground = nullptr;
    const Sprite* cachedTile = nullptr;
    const Sprite* cachedMapIcon = nullptr;
    List<std::string> featuredItemIds;
};

}  // namespace Gravewild::Events
