#pragma once

#include "guilds/model/DonationRecords.h"
#include "online/content/ContentModel.h"
#include "state/save/ContentSave.h"

class Reward;

struct DonationSave : StoredContentSave<DonationSave> {
    DERIVED_FIELDS(ContentSave, d)

    // Whether the run's announcement was shown.
    bool d = false;
};

// What each member may claim once the guild has earned requiredXp.
struct DonationRewardModel {
    explicit DonationRewardModel(const Donations::DonationReward& record);

    int index;
    int requiredXp;
    std::shared_ptr<Reward> reward;
    Donations::DonationReward record;
};

// An item of the wallet that each member may donate maxDonations times, for rewardedXp each.
struct DonationTaskModel {
    // For drawing that much of the item.
    std::shared_ptr<Reward> AsReward(int64_t amount) const;

    int index = 0;
    int rewardedXp = 0;
    std::string currencyId;
    int maxDonations = 0;
    std::string itemType;
};

// The tasks and rewards of a donation run.
class DonationModel : public ContentModel<DonationSave> {
public:
    using RewardModel = DonationRewardModel;
    using TaskModel = DonationTaskModel;

    explicit DonationModel(const Donations::DonationsServerModel& serverModel);

    const List<RewardModel>& Rewards() const { return rewards; }
    const List<TaskModel>& Tasks() const { return tasks; }

    // These two are for a run that is active.
    bool EventPopupShowed() const { return contentSave->d; }
    void SetEventPopupShowed(bool showed) { contentSave->d = showed; }

    Routine PreloadAndCacheResources() override { co_return; }

private:
    List<RewardModel> rewards;
    List<TaskModel> tasks;
};

// What the donation screen shows: the live state, and the model of that very run. Either may be null.
struct DonationsUIData {
    std::shared_ptr<Donations::DonationStateResponse> latestRetrievedDonationState;
    std::shared_ptr<DonationModel> donationModel;
};
