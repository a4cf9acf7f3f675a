#pragma once

#include "rewards/grant/ShardsReceivedHistory.h"
#include "rewards/summons/BaseSummon.h"

class CanvasSkeleton;
class FlyingShard;
class HeroData;
class HeroProgressBar;
class HeroRewardShard;
class HeroSpineData;
class SquadPanel;
class SummonPreview;

// The pull view of the hero offers.
class DailySummon : public BaseSummon {
public:
    void ShowContent(const std::string& _id, const Sprite* bgSprite) override;
    void HideReceived() override;
    void PrepareAnimations(const List<std::string>& heroIds);

    DERIVED_FIELDS(BaseSummon, preview, spineData, spineOneReward, oneRewardShard, heroProgressBar, sqaudImage,
                   rewardSecondDescriptionText, rewardSecondDescriptionImage, squadPannelRef, shardObjectAnimated)

private:
    void RefreshItems() override;
    void OnGetChest() override;
    void TakeResults(const Chest& chest) override;
    int RewardsReceivedNumber() const override { return shardsReceived.count(); }
    void RevealResult(int position) override;
    void RevealProgress(const ShardsReceivedHistory& record);
    void FillGrid() override;
    HeroShardProgres ProgressOverPull(HeroData& hero) const;
    void FillCell(HeroRewardShard& cell, const ShardsReceivedHistory& record);

    Ref<SummonPreview> preview;
    Ref<HeroSpineData> spineData;
    Ref<CanvasSkeleton> spineOneReward;
    Ref<HeroRewardShard> oneRewardShard;
    Ref<HeroProgressBar> heroProgressBar;
    Ref<SquadPanel> squadPannelRef;
    Ref<FlyingShard> shardObjectAnimated;
    Ref<Image> sqaudImage, rewardSecondDescriptionImage;
    Ref<Label> rewardSecondDescriptionText;

    List<ShardsReceivedHistory> shardsReceived;
    RewardList customItemsReceived;
    // Who was unlocked before the pull.
    OrderedMap<std::string, bool> heroRoster;
};
