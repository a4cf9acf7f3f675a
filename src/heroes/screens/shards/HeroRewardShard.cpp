/*
 * Presents one pull result as a tile whose picture, amount and tooltip change together.
 * SetAnimationAndColor resets the tile, progress goes to the bar or to the unlock celebration, and
 * PlaySwitchAnimation runs an endless routine that fades between shards and dog tags. That routine
 * and the reset both drive the picture's alpha, so each of them stops the running routines first.
 */
#include "heroes/screens/shards/HeroRewardShard.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/tween/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroShardProgres.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/model/Reward.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(HeroRewardShard)

void HeroRewardShard::SetAnimationAndColor(bool defaultPresentation, int shardsNumber) {
    constexpr int kManyShards = 40;
    StopAllRoutines();
    // A stopped switch may leave the picture half faded; a fade of zero seconds restores it.
    heroImageRef->CrossFadeAlpha(1, 0);
    quantityTextRef->SetColor(defaultColor);
    glowImage->SetColor(Colors::kWhite.WithAlpha(0));
    // The limit itself is excluded: 40 shards stay plain, 41 play the animation.
    const bool many = !defaultPresentation && shardsNumber > kManyShards;
    manyShardsAnimation->SetEnabled(many);
    manyShardsAnimation->SetBool("PlayAnim", many);
}

void HeroRewardShard::SetShardButtonAction(Callback shardButtonAction) {
    // Drops the previous listener, or one press would also open the tooltip of the old content.
    shardButtonRef->RemoveAllListeners();
    shardButtonRef->AddListener(std::move(shardButtonAction));
}

void HeroRewardShard::SetProgressBarValues(const HeroShardProgres& shardProgress, ShardDisplay displayMode) {
    if (shardProgress.AnimatesUnlock()) return PlayUnlockAnimation(shardProgress);
    progressBarRef->SetProgressBarValues(shardProgress, displayMode);
}

void HeroRewardShard::PlayUnlockAnimation(const HeroShardProgres& shardProgress) {
    // Finishes a flash still under way, so that the new punch does not start from a scale caught
    // midway.
    Tween::CompleteAllOf(overlayImage);
    ProgressBar_HeroShards::Flash(heroImageRef->transform(), *overlayImage);
    progressBarRef->PlayUnlockAnimation(shardProgress);
}

Vec3 HeroRewardShard::TooltipPosition() const {
    return transform().position() + Vec3(100, -100, 0);
}

void HeroRewardShard::ShowShards(const std::string& heroId, int64_t amount) {
    heroImageRef->SetSprite(SpriteManager::instance()->GetHeroShardSprite(heroId));
    quantityTextRef->SetText(std::to_string(amount));
    SetShardButtonAction({this, [this, heroId] {
                              TooltipManager::gameplayInstance()->ShowTooltip(Reward(RewardType::Hero, heroId, 1),
                                                                              Locale::GetString("String_hero_tab"),
                                                                              TooltipPosition());
                          }});
}

void HeroRewardShard::ShowDogTags(int64_t amount) {
    const Reward reward(RewardType::DogTag, ItemIds::kDogTag, static_cast<float>(amount));
    heroImageRef->SetSprite(SpriteManager::instance()->GetRewardSprite(reward));
    quantityTextRef->SetText(std::to_string(amount));
    SetShardButtonAction({this, [this, reward] {
                              TooltipManager::gameplayInstance()->ShowTooltip(
                                  reward, Locale::GetString(ItemIds::kDogTag), TooltipPosition());
                          }});
}

void HeroRewardShard::PlaySwitchAnimation(int64_t shardsNumber, int64_t shardConversion, const std::string& heroId) {
    StopAllRoutines();
    StartRoutine(Alternate(shardsNumber, shardsNumber * shardConversion, heroId));
}

// Takes heroId by value because the routine outlives the call that started it.
Routine HeroRewardShard::Alternate(int64_t shards, int64_t dogTags, std::string heroId) {
    ShowShards(heroId, shards);
    for (bool toDogTags = true;; toDogTags = !toDogTags) {
        co_await StayAndFadeOut();
        toDogTags ? ShowDogTags(dogTags) : ShowShards(heroId, shards);
        co_await FadeIn();
    }
}

Routine HeroRewardShard::StayAndFadeOut() {
    // With the defaults of 2 and 1, the picture stands for 1 second and then fades for 1, so the
    // swap comes after 2.
    co_await Seconds(timeToSwitch - timeToFade);
    heroImageRef->CrossFadeAlpha(0, timeToFade);
    co_await Seconds(timeToFade);
}

Routine HeroRewardShard::FadeIn() {
    heroImageRef->CrossFadeAlpha(1, timeToFade);
    // The wait covers the fade and the rest of timeToSwitch: by default 1 second fading in and 1
    // at full strength, before StayAndFadeOut adds its own stay.
    co_await Seconds(timeToSwitch);
}
