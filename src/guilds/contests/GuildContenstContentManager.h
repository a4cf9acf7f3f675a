#pragma once

#include "guilds/contests/GuildContestModel.h"
#include "online/content/ScheduleContentAbstractManager.h"

// The guild contests that the server has published, and which of them is on.
class GuildContenstContentManager
    : public ScheduleContentAbstractManager<GuildContenstContentManager, GuildContestServerModel, GuildContestModel,
                                            GuildContestSave> {
public:
    // The current contest, or null.
    static std::shared_ptr<GuildContestModel> FirstActiveContest();

private:
    ScheduleType scheduleType() const override { return ScheduleType::GuildContest; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::GuildContests; }
    ContentSaveMaps* diskSaves() const override;
    std::shared_ptr<GuildContestModel> CreateContentModel(const GuildContestServerModel& record) override {
        return std::make_shared<GuildContestModel>(record);
    }
};
