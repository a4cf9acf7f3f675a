#pragma once

#include "guilds/donations/DonationModel.h"
#include "online/content/ScheduleContentAbstractManager.h"

// The donation runs that the server has published, and which of them is on.
class DonationsContent : public ScheduleContentAbstractManager<DonationsContent, Donations::DonationsServerModel,
                                                               DonationModel, DonationSave> {
private:
    ScheduleType scheduleType() const override { return ScheduleType::GuildDonation; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::GuildDonations; }
    ContentSaveMaps* diskSaves() const override;
    std::shared_ptr<DonationModel> CreateContentModel(const Donations::DonationsServerModel& record) override {
        return std::make_shared<DonationModel>(record);
    }
};
