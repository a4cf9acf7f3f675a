#pragma once

#include "guilds/raids/model/RaidContentRecords.h"
#include "online/content/ContentModel.h"
#include "state/save/ContentSave.h"

class Reward;

struct RaidRewardsDummySave : StatelessContentSave {};

struct RewardData {
    int index = 0;
    float completion = 0;
    std::shared_ptr<Reward> reward;
};

struct TierData {
    // The share of the raid that reaches the tier.
    float Completion() const { return rewardDataList.front().completion; }

    int tier = 0;
    // By index, and never empty.
    List<RewardData> rewardDataList;
};

// What a raid pays for how much of it was completed.
class RaidRewardModel : public ContentModel<RaidRewardsDummySave> {
public:
    explicit RaidRewardModel(const RaidRewards& record = {});

    // Of the tiers reached, the one that asks for most. Null when none is.
    const TierData* TierAt(float completion) const;

    Routine PreloadAndCacheResources() override { co_return; }

    // By tier number.
    List<TierData> tierDataList;
};
