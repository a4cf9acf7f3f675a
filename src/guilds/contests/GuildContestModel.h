#pragma once

#include "guilds/model/ContestRecords.h"
#include "online/content/ContentModel.h"
#include "state/save/ContentSave.h"

class Reward;

struct GuildContestSave : StoredContentSave<GuildContestSave> {
    DERIVED_FIELDS(ContentSave, d, evPopup)

    // Whether the player has discovered the contest, and whether its announcement was shown.
    bool d = false, evPopup = false;
};

// A competition between guilds, with prizes by rank.
class GuildContestModel : public ContentModel<GuildContestSave> {
public:
    struct ContestReward {
        int index, tier, tier_start, tier_end;
        std::shared_ptr<Reward> reward;
    };
    // In the order in which the server first names each tier.
    using RewardsByTier = OrderedMap<int, List<ContestReward>>;

    explicit GuildContestModel(const GuildContestServerModel& serverModel);

    std::string title() const { return title_.GetString(); }
    std::string description() const { return description_.GetString(); }
    const RewardsByTier& ContestRewardsByTier() const { return contestRewardsByTier; }
    DateTime EndDate() const { return GetScheduleModelEndDate(); }

    // These four are for a contest that is active.
    bool IsDiscovered() const { return contentSave->d; }
    void SetIsDiscovered(bool discovered) { contentSave->d = discovered; }
    bool EventPopupShowed() const { return contentSave->evPopup; }
    void SetEventPopupShowed(bool showed) { contentSave->evPopup = showed; }

    Routine PreloadAndCacheResources() override { co_return; }

    const ContestType contestType;

private:
    ServerString title_, description_;
    RewardsByTier contestRewardsByTier;
};
