#pragma once

#include "online/content/ContentRecords.h"
#include "online/content/ScheduleContentAbstractManager.h"

class Reward;

struct PigeonSave : StatelessContentSave {};

// What the pigeon carries while this content runs, and how it is dressed.
class PigeonModel : public ContentModel<PigeonSave> {
public:
    explicit PigeonModel(const GvOnline::PigeonContentModel& record);

    Routine PreloadAndCacheResources() override { co_return; }

    // A skin, or "Bird" for content that dresses nobody.
    std::string type;
    // Never paid themselves: a drop pays a copy. The second may be null.
    std::shared_ptr<const Reward> reward, adReward;
    int adRewardWeight = 0;
};

// The pigeons that the server has scheduled. Their types are also the seasons for which zombies dress up.
class PigeonContentManager : public ScheduleContentAbstractManager<PigeonContentManager, GvOnline::PigeonContentModel,
                                                                   PigeonModel, PigeonSave> {
public:
    bool HasActiveContentOfType(std::string_view type) const;
    // Of the first active pigeon that has one; else empty.
    std::string ActiveSkin() const;

private:
    ScheduleType scheduleType() const override { return ScheduleType::Pigeon; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::Pigeons; }
    ContentSaveMaps* diskSaves() const override { return nullptr; }
    std::shared_ptr<PigeonModel> CreateContentModel(const GvOnline::PigeonContentModel& record) override;
};
