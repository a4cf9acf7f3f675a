#pragma once

#include "heroes/screens/shards/ProgressBar_HeroShards.h"

class Animator;
class Button;

// The tile of one result of a hero pull: the shards, and how far they take their hero.
class HeroRewardShard : public Component {
public:
    // Readies the tile for new content. Outside the default presentation a large number of shards glows.
    void SetAnimationAndColor(bool defaultPresentation, int shardsNumber);
    void SetShardButtonAction(Callback shardButtonAction);
    // Counts up, or celebrates when the pull has unlocked the hero.
    void SetProgressBarValues(const HeroShardProgres& shardProgress, ShardDisplay displayMode);
    void PlayUnlockAnimation(const HeroShardProgres& shardProgress);
    // Alternates between the shards and the dog tags that they became, until the tile is hidden or readied again.
    void PlaySwitchAnimation(int64_t shardsNumber, int64_t shardConversion, const std::string& heroId);
    // Each sets the picture, the amount and the tooltip.
    void ShowShards(const std::string& heroId, int64_t amount);
    void ShowDogTags(int64_t amount);

    FIELDS(background, heroImageRef, quantityTextRef, newHeroLabelRef, evolveIndicatorRef, progressBarRef,
           shardButtonRef, overlayImage, defaultColor, glowImage, manyShardsAnimation, timeToSwitch, timeToFade)

    Ref<Image> background;
    Ref<GameObject> newHeroLabelRef, evolveIndicatorRef;
    Ref<ProgressBar_HeroShards> progressBarRef;

private:
    Routine Alternate(int64_t shards, int64_t dogTags, std::string heroId);
    Routine StayAndFadeOut();
    Routine FadeIn();
    Vec3 TooltipPosition() const;

    Ref<Image> heroImageRef;
    Ref<Label> quantityTextRef;
    Ref<Button> shardButtonRef;
    Ref<Image> overlayImage, glowImage;
    Color defaultColor;
    Ref<Animator> manyShardsAnimation;
    float timeToSwitch = 2;
    float timeToFade = 1;
};
