#pragma once

#include "online/content/ContentRecords.h"
#include "online/content/ScheduleContentAbstractManager.h"
#include "shop/deals/DealModel.h"

// The server's deals, and those of them that are running.
class DealsManager
    : public ScheduleContentAbstractManager<DealsManager, GvOnline::DealOnlineModel, DealModel, DealSave> {
public:
    // Those of the deals that this player is shown under the type, in the order of their cards.
    static List<std::shared_ptr<DealModel>> OfType(const Models& deals, DealModel::Type type);

    // Nothing for an unknown deal.
    std::optional<int> GetNumberOfPurchases(std::string_view dealId) const;
    // The run of the schedule that it is in. 0 between two, and for an unknown deal.
    int64_t GetRun(std::string_view dealId) const;

private:
    ScheduleType scheduleType() const override { return ScheduleType::Deal; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::Deals; }
    ContentSaveMaps* diskSaves() const override;
    std::shared_ptr<DealModel> CreateContentModel(const GvOnline::DealOnlineModel& record) override;
};
