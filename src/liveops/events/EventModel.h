#pragma once

#include <memory>

#include "core/events/GlobalCallbacks.h"
#include "liveops/events/ETasks.h"

namespace Gravewild::Events {

// Pending(events)
struct TaskModel {
    GlobalCallbacks::TaskUniqueId UniqueId{};
    std::string Value1, Value2;
    int taskReward = 0;
};

// Pending(events)
struct RewardModel {
    std::shared_ptr<Reward> progressReward;
};

// Pending(events)
struct EventModel {
    std::string eventId;
    List<std::shared_ptr<RewardModel>> rewardsDefinitions;
};

}  // namespace Gravewild::Events
