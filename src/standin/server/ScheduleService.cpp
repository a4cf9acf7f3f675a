#include "standin/server/ScheduleService.h"

#include "engine/base/Assets.h"
#include "engine/codec/Records.h"
#include "online/content/DailyMissionModel.h"

namespace {

// A run's id is its number times this, plus its rule's place in the file counted from 1. So new rules go at the end.
constexpr int64_t kMostRules = 1000;
// Far enough to outlast the game, near enough to stay within the calendar.
constexpr int kScheduleYears = 1000;

}  // namespace

ScheduleService::ScheduleService(ApiRoutes& routes) {
    constexpr char kFile[] = "server/schedule.json";
    FromValue(ParseServerFile(kFile, Assets::Read(kFile)), rules);
    routes.Add("GET", "/v2/schedule/", [this](const ApiRequest& request) {
        return Value::Map({{"instances", ToValue(RunsAround(request.now))}});
    });
    routes.Add("POST", "/v2/schedule/instance", std::bind_front(&ScheduleService::FindInstance, this));
    routes.Add("GET", "/v2/missions/", std::bind_front(&ScheduleService::DailyMissions, this));
}

List<ScheduleInstance> ScheduleService::ActiveRuns(ScheduleType type, DateTime time) const {
    List<ScheduleInstance> runs = RunsAround(time);
    runs.RemoveIf([&](const ScheduleInstance& run) { return run.type != type || run.state != ScheduleState::Active; });
    return runs;
}

List<ScheduleInstance> ScheduleService::RunsAround(DateTime now) const {
    List<ScheduleInstance> runs;
    for (int i = 0; i < rules.count(); ++i) {
        const double hours = (now - DateTime::UnixEpoch()).totalHours() - rules[i].offsetHours;
        const int64_t current = rules[i].everyHours > 0 ? Math::FloorToInt(hours / rules[i].everyHours) : 0;
        runs.push_back(RunOf(i, current, now));
        if (rules[i].everyHours > 0) runs.push_back(RunOf(i, current + 1, now));
    }
    return runs;
}

ScheduleInstance ScheduleService::RunOf(int index, int64_t number, DateTime now) const {
    const Rule& rule = rules[index];
    ScheduleInstance run;
    run.id = number * kMostRules + index + 1;
    run.item_id = rule.item_id;
    run.type = rule.type;
    run.options = rule.options;
    run.start_at = DateTime::UnixEpoch().AddHours(static_cast<double>(number) * rule.everyHours + rule.offsetHours);
    run.end_at = rule.everyHours > 0 ? run.start_at.AddHours(rule.hours) : run.start_at.AddYears(kScheduleYears);
    run.state = now < run.start_at ? ScheduleState::Pending
                : now < run.end_at ? ScheduleState::Active
                                   : ScheduleState::Finished;
    return run;
}

std::optional<ScheduleInstance> ScheduleService::FindRun(int64_t id, DateTime now) const {
    const int index = static_cast<int>(id % kMostRules) - 1;
    const int64_t number = id / kMostRules;
    const bool known =
        rules.HasIndex(index) && static_cast<double>(number) * rules[index].everyHours < kScheduleYears * 365.0 * 24;
    if (!known) return std::nullopt;
    return RunOf(index, number, now);
}

Value ScheduleService::FindInstance(const ApiRequest& request) const {
    if (const auto run = FindRun(request.body["instanceId"].AsLong(), request.now)) return ToValue(*run);
    throw ApiRefusal(404, ApiRefusal::kNotFound, "there is no such instance");
}

Value ScheduleService::DailyMissions(const ApiRequest& request) const {
    GetDailyMissionsResult result;
    for (const ScheduleInstance& run : RunsAround(request.now)) {
        if (run.type != ScheduleType::Mission) continue;
        result.missions.push_back(
            {static_cast<int>(run.id), run.item_id, EnumName(run.state), run.start_at, run.end_at});
    }
    return ToValue(result);
}
