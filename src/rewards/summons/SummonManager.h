#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/codec/Value.h"
#include "rewards/grant/ShardsReceivedHistory.h"
#include "rewards/model/Reward.h"

// Pending(screens)
class SummonManager : public LoomSingleton<SummonManager> {
public:
    bool HasSummons() const { return false; }
    int HasFreeSummon() const { return 0; }
    void Initialize(const Value& saveDictionary) { saves = saveDictionary; }
    const Value& GetSummonSaveDictionary() const { return saves; }

    List<ShardsReceivedHistory> shardsReceived;
    RewardList customItemReceived;

private:
    Value saves;
};
