#pragma once

#include "online/content/ScheduleModel.h"
#include "standin/server/Api.h"

// Works out the runs of all content, and of the daily missions, from the rules in assets/server/schedule.json. The
// rules repeat for ever, so the schedule never runs out.
class ScheduleService {
public:
    explicit ScheduleService(ApiRoutes& routes);

    // The runs of a type that are on at that time, in the order of their rules.
    List<ScheduleInstance> ActiveRuns(ScheduleType type, DateTime time) const;
    // Any run, past or to come, in its state at `now`.
    std::optional<ScheduleInstance> FindRun(int64_t id, DateTime now) const;

private:
    // A run of `hours` begins every `everyHours`, `offsetHours` after the Unix epoch. Without a period there is one run
    // for good.
    struct Rule {
        FIELDS(item_id, type, everyHours, hours, offsetHours, options)

        std::string item_id;
        ScheduleType type = ScheduleType::None;
        int everyHours = 0, hours = 0, offsetHours = 0;
        std::optional<ScheduleInstance::Options> options;
    };

    // The latest run of each rule that has begun, and the one after it.
    List<ScheduleInstance> RunsAround(DateTime now) const;
    ScheduleInstance RunOf(int rule, int64_t number, DateTime now) const;
    Value FindInstance(const ApiRequest& request) const;
    Value DailyMissions(const ApiRequest& request) const;

    List<Rule> rules;
};
