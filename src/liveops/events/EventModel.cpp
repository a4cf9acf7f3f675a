#include "liveops/events/EventModel.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Strings.h"
#include "engine/text/Utf8.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionId.h"
#include "online/content/ContentRecords.h"
#include "rewards/model/Reward.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FtueType.h"
#include "ui/sprites/SpriteResourceLoader.h"

namespace Gravewild::Events {

namespace {

constexpr std::string_view kNoConstraint = "ALWAYS_ACTIVE";

// Two weekly quests pay sugarloaves in place of the shards of a hero whom the player has yet to meet. 0 for the rest.
int SugarloavesInPlaceOfShards(std::string_view eventId, std::string_view tag) {
    if (tag != "H_002_Shreveport") return 0;
    const HeroData* hero = HeroesManager::FindHero(tag);
    if (!hero || hero->IsHeroUnlocked()) return 0;
    return eventId == "Event_101_Weekly_QuestsV3" ? 800 : eventId == "Event_101_Weekly_QuestsV4" ? 400 : 0;
}

void TradePlaces(std::string& missionId, std::string_view one, std::string_view other) {
    if (missionId == one || missionId == other) missionId = missionId == one ? other : one;
}

void LoadConstraints(EventModel& event, const GvOnline::EventModel& record) {
    const auto constraint = [](const std::string& id) { return id == kNoConstraint ? "" : id; };
    event.ActiveAfterEvent = constraint(record.active_after_event);
    event.ActiveAfterMission = constraint(record.active_after_mission);
    event.OutdatedAfterMission = constraint(record.outdated_after_mission);
    event.PreviewAfterEvent = constraint(record.preview_after_event);
    event.PreviewAfterMission = constraint(record.preview_after_mission);
    event.ActiveAfterFtueStep = static_cast<int>(FTUE_Step::activateEvents);
    event.testCategory = record.test_category;
    event.minVersion = record.min_version;

    if (GameVars::allShreveprtEventsActive && (record.id == "Event_002_GritUp2" || record.id == "Event_003_GritUp3"))
        event.ActiveAfterEvent.clear();
    if (GameVars::switchEventsUnlockWithMonthlyQuest) {
        TradePlaces(event.ActiveAfterMission, MissionId::NewYork, MissionId::Richmond);
        TradePlaces(event.PreviewAfterMission, MissionId::Boston, MissionId::NewYork);
    }
}

void LoadLook(EventModel& event, const GvOnline::EventModel& record) {
    event.title = record.title;
    event.description = record.description;
    event.eventCaretIcon = record.progress_caret_icon;
    event.uiPriority = record.ui_priority;
    event.borderTheme = TryParseEnum<BorderThemeEnum>(record.border_theme).value_or(BorderThemeEnum::Blue);
    if (record.layout_theme == "Gatcha") event.layoutTheme = LayoutThemeType::eGatchaEvent;
    if (record.layout_theme == "BattlepassGatcha") event.layoutTheme = LayoutThemeType::eBattlepassEvent;
    event.cardSprite = record.card;
    event.backgroundSprite = record.background;
    event.tilePattern = record.tile_pattern;
    event.mapIcon = record.map_icon;
    for (const std::string& item : {record.featured1, record.featured2}) {
        if (!item.empty()) event.featuredItemIds.push_back(item);
    }
}

void LoadTasksFromServerModel(EventModel& event, const GvOnline::EventModel& record) {
    for (const GvOnline::EventTask& row : record.tasks) {
        if (const auto task = TaskModel::CreateTaskModel(record.id, row))
            event.eventTasksDict.Add(task->UniqueId, task);
    }
}

void LoadRewardsFromServerModel(EventModel& event, const GvOnline::EventModel& record) {
    for (const GvOnline::EventReward& row : record.rewards)
        event.rewardsDefinitions.push_back(RewardModel::CreateEventModel(record.id, row));
    event.rewardsDefinitions.Sort([](const auto& a, const auto& b) { return a->rewardThreshold < b->rewardThreshold; });
}

void LoadServerSprite(EventModel& event, const ServerSprite& image, SpriteResourceLoader::Type folder,
                      const Sprite* EventModel::*cache) {
    if (event.*cache || !image.IsValid()) return;
    const auto keep = [kept = event.shared_from_this(), cache](const Sprite* sprite) { (*kept).*cache = sprite; };
    if (image.bundled_id.empty()) return image.GetSprite(keep);
    SpriteResourceLoader::instance()->LoadSpriteAsync(
        image.bundled_id, folder, [keep](const std::string&, const Sprite* sprite) { keep(sprite); });
}

}  // namespace

std::optional<ETasks> ParseTaskKind(std::string_view text) {
    const std::optional<ETasks> kind = TryParseEnum<ETasks>(text);
    return kind && !EnumName(*kind).empty() ? kind : std::nullopt;
}

std::shared_ptr<TaskModel> TaskModel::CreateTaskModel(const std::string& eventId, const GvOnline::EventTask& row) {
    const std::optional<ETasks> kind = ParseTaskKind(row.type);
    if (!kind) return nullptr;
    return std::make_shared<TaskModel>(
        TaskModel{.UniqueId = {eventId, *kind, row.index},
                  .Value1 = row.tag1,
                  .Value2 = row.tag2,
                  .LocaleVal1 = row.locale_tag1,
                  .LocaleVal2 = row.locale_tag2,
                  .infoTag = row.info_tag,
                  .infoString = row.info,
                  .featuredItemId = row.featured_item_id,
                  .featuredItemString = row.featured_item_id.empty() ? ServerString() : row.featured_string,
                  .taskReward = row.reward,
                  .delayHours = row.delay_start_hours});
}

void TaskModel::LoadStartTime(DateTime eventStart) {
    // Held within the calendar, whatever delay the server asks for.
    const double room = (DateTime::Max() - eventStart).totalHours();
    const auto delay = static_cast<double>(std::max<int64_t>(delayHours, 0));
    startTime = delay < room ? eventStart.AddHours(delay) : DateTime::Max();
}

std::string TaskModel::Tooltip() const {
    if (!infoString.IsValid()) return "No server tooltip error";
    return infoTag.empty() ? infoString.GetString() : infoString.GetString(infoTag);
}

std::shared_ptr<RewardModel> RewardModel::CreateEventModel(std::string_view eventId, const GvOnline::EventReward& row) {
    return std::make_shared<RewardModel>(
        RewardModel{CreateRewardInternal(eventId, row), row.points_needed, row.index,
                    TryParseEnum<RewardRestriction>(row.restriction).value_or(RewardRestriction::None)});
}

std::shared_ptr<Reward> RewardModel::CreateRewardInternal(std::string_view eventId, const GvOnline::EventReward& row) {
    const int sugarloaves = SugarloavesInPlaceOfShards(eventId, row.tag1);
    if (sugarloaves == 0) return Reward::CreateRewardFromServerInfo(row.reward_type, row.tag1, row.tag2, row.value);
    const auto reward =
        std::make_shared<Reward>(RewardType::Sugarlof, ItemIds::kSugarloaf, static_cast<float>(sugarloaves));
    reward->InitTag();
    return reward;
}

std::shared_ptr<EventModel> EventModel::CreateEventModelFromServerModel(const GvOnline::EventModel& record) {
    const auto event = std::make_shared<EventModel>();
    event->eventId = record.id;
    event->battlepassSku = record.battlepass_sku;
    event->autoClaimTasks = record.task_auto_claim;
    event->dependencyTag = Strings::Contains(record.id, kDailyTag)    ? kDailyTag
                           : Strings::Contains(record.id, kWeeklyTag) ? kWeeklyTag
                                                                      : "";
    LoadConstraints(*event, record);
    LoadLook(*event, record);
    LoadTasksFromServerModel(*event, record);
    LoadRewardsFromServerModel(*event, record);
    return event;
}

std::string EventModel::ProcessEventTitle(std::string_view text) {
    std::string plain = Strings::Replace(Strings::Replace(Utf8::ToUpper(text), "\n ", " "), "\n", " ");
    for (const char* tag :
         {"<COLOR=YELLOW>", "<COLOR=RED>", "<COLOR=#FF66FF>", "<COLOR=ORANGE>", "<COLOR=GREEN>", "</COLOR>"})
        plain = Strings::Replace(plain, tag, "");
    return plain;
}

void EventModel::RefreshSchedule(List<ScheduleInstance> instances) {
    scheduleModel.LoadScheduleData(std::move(instances));
    for (const auto& [uid, task] : eventTasksDict) task->LoadStartTime(scheduleModel.StartDate());
}

void EventModel::PreloadAndCacheResources() {
    using Folder = SpriteResourceLoader::Type;
    LoadServerSprite(*this, cardSprite, Folder::EventCard, &EventModel::cachedCard);
    LoadServerSprite(*this, backgroundSprite, Folder::Background, &EventModel::cachedBackground);
    LoadServerSprite(*this, tilePattern, Folder::TilePatterns, &EventModel::cachedTile);
    LoadServerSprite(*this, mapIcon, Folder::EventMapIcons, &EventModel::cachedMapIcon);
}

bool EventModel::GameVersionSupported() const {
    if (minVersion.empty()) return true;
    const VersionCompareResult minimum = CommonUtils::CompareVersions(minVersion);
    return minimum == VersionCompareResult::Older || minimum == VersionCompareResult::Current;
}

std::string EventModel::EventTitle() const {
    const std::string text = title.GetString();
    return text.empty() ? Locale::GetString(eventId) : text;
}

TaskModel* EventModel::GetTask(const TaskUniqueId& uid) const {
    const auto* task = eventTasksDict.Find(uid);
    return task ? task->get() : nullptr;
}

TaskModel* EventModel::GetFirstTask(ETasks kind) const {
    for (const auto& [uid, task] : eventTasksDict) {
        if (uid.kind == kind) return task.get();
    }
    return nullptr;
}

List<std::shared_ptr<TaskModel>> EventModel::TasksByNumber() const {
    List<std::shared_ptr<TaskModel>> tasks = eventTasksDict.Values();
    tasks.Sort([](const auto& a, const auto& b) { return a->taskNumber() < b->taskNumber(); });
    return tasks;
}

}  // namespace Gravewild::Events
