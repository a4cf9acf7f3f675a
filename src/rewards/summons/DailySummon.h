#pragma once

#include "rewards/grant/ShardsReceivedHistory.h"
#include "rewards/summons/BaseSummon.h"

class Button;
class CanvasSkeleton;
class HeroSpineData;
class SummonPreview;

// The tile of one result of a hero pull: the shards, and how far they take their hero.
class HeroRewardShard : public Component {
public:
    void SetShards(const ShardsReceivedHistory& record, bool isNew);
    void SetDogTags(int64_t amount);

    FIELDS(button, background, icon, amountText, bar, fill, barText, newHeroLabelRef, evolveMark)

private:
    Ref<Button> button;
    Ref<Image> background, icon, fill;
    Ref<Label> amountText, barText;
    Ref<GameObject> bar, newHeroLabelRef, evolveMark;
};

// The pull view of the hero offers.
class DailySummon : public BaseSummon {
public:
    void ShowContent(const std::string& _id, const Sprite* bgSprite) override;
    void HideReceived() override;
    void PrepareAnimations(const List<std::string>& heroIds);

    DERIVED_FIELDS(BaseSummon, preview, spineData, spineOneReward, oneRewardShard, sqaudImage,
                   rewardSecondDescriptionText, rewardSecondDescriptionImage)

private:
    void RefreshItems() override;
    void OnGetChest() override;
    void TakeResults(const Chest& chest) override;
    int RewardsReceivedNumber() const override { return shardsReceived.count(); }
    void RevealResult(int position) override;
    void FillGrid() override;
    void FillCell(HeroRewardShard& cell, const ShardsReceivedHistory& record);

    Ref<SummonPreview> preview;
    Ref<HeroSpineData> spineData;
    Ref<CanvasSkeleton> spineOneReward;
    Ref<HeroRewardShard> oneRewardShard;
    Ref<Image> sqaudImage, rewardSecondDescriptionImage;
    Ref<Label> rewardSecondDescriptionText;

    List<ShardsReceivedHistory> shardsReceived;
    RewardList customItemsReceived;
    // Who was unlocked before the pull.
    OrderedMap<std::string, bool> heroRoster;
};
