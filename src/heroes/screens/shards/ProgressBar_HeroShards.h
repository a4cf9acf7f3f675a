#pragma once

#include "engine/tween/Tween.h"

class Image;
class Label;
class PingAnimation;
class Sprite;
struct HeroShardProgres;

// Whether shards count toward an owned hero's next star, or toward owning him.
enum class ShardDisplay { Unlocked, Locked };

// A hero's shards against what his next step needs: at rest, counting up after a pull, or celebrating his unlock.
class ProgressBar_HeroShards : public Component {
public:
    // The state before a pull's animation. With `cumulateShard` the pull is about to unlock the hero.
    void InitializeBar(const HeroShardProgres& shardProgress, ShardDisplay displayMode, bool cumulateShard,
                       int64_t shardsReceive);
    void SetProgressBarValues(const HeroShardProgres& shardProgress, ShardDisplay displayMode);
    void SetProgressBarWhenHeroIsMax(int64_t shardsNumber);
    void PlayUnlockAnimation(const HeroShardProgres& shardProgress);

    // A timeline, owned by the overlay, in which the target swells while the overlay flashes white.
    static Tween Flash(Transform& target, Image& overlay);

    FIELDS(fillBarRef, textMeshRef, ping, overlayImage, convertValue, lockedFill, unlockedFill, widthMax, widthMin,
           fontSizeMax, fontSizeMin)

private:
    void OnEnable() override;

    // Ends every animation, and undoes what one left half done.
    void Settle(ShardDisplay displayMode);
    void ShowCount(int64_t count, int64_t required, ShardDisplay displayMode);
    void ShowExtraShards(int64_t count);
    // Gives false, and shows nothing, when the progress has an animation to play.
    bool ShowAtRest(const HeroShardProgres& progress);
    Tween Count(int64_t from, const HeroShardProgres& progress, ShardDisplay displayMode);

    Ref<Image> fillBarRef;
    Ref<Label> textMeshRef;
    Ref<PingAnimation> ping;
    Ref<Image> overlayImage;
    Ref<Label> convertValue;
    const Sprite* lockedFill = nullptr;
    const Sprite* unlockedFill = nullptr;
    // The size of `convertValue` follows the bar's width between these.
    float widthMax = 500;
    float widthMin = 200;
    float fontSizeMax = 35;
    float fontSizeMin = 25;
    Tween tweener;
};
