#pragma once

#include "heroes/screens/shards/ProgressBar_HeroShards.h"

// The picture of a hero's shard beside his bar.
class HeroProgressBar : public Component {
public:
    using Display = ShardDisplay;

    // What one spare shard of a hero with every star is worth. 0 for an unknown rarity.
    static int DogTagsPerShard(std::string_view rarity);

    void SetHeroShardImage(const Sprite* heroSprite);
    Vec3 GetShardImagePosition() const;
    ProgressBar_HeroShards& bar() const { return *progressBarHeroShardsRef; }
    void AddHeroDataValues(const HeroShardProgres& shardProgress, Display displayMode) {
        bar().SetProgressBarValues(shardProgress, displayMode);
    }
    // Only shows it: the wallet is left alone.
    void ConvertShardsToDogTags(int64_t shardNumber) { bar().SetProgressBarWhenHeroIsMax(shardNumber); }

    FIELDS(progressBarHeroShardsRef, heroShardImageRef)

private:
    Ref<ProgressBar_HeroShards> progressBarHeroShardsRef;
    Ref<Image> heroShardImageRef;
};
