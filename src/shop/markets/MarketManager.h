#pragma once

#include "online/content/ContentRecords.h"
#include "online/content/ScheduleContentAbstractManager.h"
#include "shop/markets/MarketModel.h"

// The markets that the server has scheduled.
class MarketManager : public ScheduleContentAbstractManager<MarketManager, GvOnline::MarketModel, Markets::MarketModel,
                                                            Markets::MarketSave> {
public:
    // The first active market of that type, or null.
    std::shared_ptr<Markets::MarketModel> FindByType(std::string_view type) const;

private:
    ScheduleType scheduleType() const override { return ScheduleType::Market; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::Markets; }
    ContentSaveMaps* diskSaves() const override;
    std::shared_ptr<Markets::MarketModel> CreateContentModel(const GvOnline::MarketModel& record) override;
};
