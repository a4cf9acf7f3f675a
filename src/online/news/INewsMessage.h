#pragma once

#include "engine/routines/Task.h"
#include "online/news/NewsRecords.h"
#include "rewards/model/Reward.h"

// A message of the inbox, from the game's server or from the publisher. Whoever awaits one of its tasks keeps it alive.
class INewsMessage {
public:
    virtual ~INewsMessage() = default;

    virtual std::string GetMessageId() const = 0;
    virtual std::string GetMessageTitle() const = 0;
    virtual std::string GetMessageContent() const = 0;
    virtual DateTime GetDeliveryTime() const = 0;
    virtual const RewardList& GetRewards() const = 0;
    virtual void Read() = 0;
    virtual bool IsRead() const = 0;
    // Of the game, for its rewards. Empty when any will do.
    virtual std::string GetMinimumVersion() const = 0;
    bool CheckMinVersion() const;
    // Answers what is to be granted, and grants nothing itself. Empty unless the claim was confirmed.
    virtual Task<RewardList> ClaimRewards() = 0;
    virtual Task<bool> DeleteMessage() = 0;
    virtual std::optional<GvOnline::NewsItemMeta> GetMetaData() const = 0;

    bool HasRewardsToClaim() const { return !IsRead() && !GetRewards().empty(); }
};
