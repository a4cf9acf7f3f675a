#pragma once

#include "guilds/raids/model/RaidModel.h"
#include "guilds/raids/model/RaidRewardModel.h"
#include "online/content/ScheduleContentAbstractManager.h"

// The raids that the server has published, and which of them may be started.
class RaidContentManager
    : public ScheduleContentAbstractManager<RaidContentManager, RaidGrid, RaidModel, RaidDummySave> {
private:
    ScheduleType scheduleType() const override { return ScheduleType::RaidGrid; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::Raids; }
    ContentSaveMaps* diskSaves() const override { return nullptr; }
    std::shared_ptr<RaidModel> CreateContentModel(const RaidGrid& record) override {
        return std::make_shared<RaidModel>(record);
    }
};

// The raids' reward templates. They have no schedule: a raid names its own.
class RaidRewardsContentManager : public ScheduleContentAbstractManager<RaidRewardsContentManager, RaidRewards,
                                                                        RaidRewardModel, RaidRewardsDummySave> {
public:
    // A template that is missing has no tiers.
    static std::shared_ptr<RaidRewardModel> RewardsOf(const RaidModel& raid);

private:
    ScheduleType scheduleType() const override { return ScheduleType::None; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::RaidRewards; }
    ContentSaveMaps* diskSaves() const override { return nullptr; }
    std::shared_ptr<RaidRewardModel> CreateContentModel(const RaidRewards& record) override {
        return std::make_shared<RaidRewardModel>(record);
    }
};
