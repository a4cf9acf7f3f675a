/*
 * Drives a hero's shard bar: its count text, fill, sprites and the animations between them.
 * Showing new progress begins with Settle, which stops the running tween and undoes what
 * animations change; the bar is then left at rest or given a new tween. That tween is kept in
 * tweener so that the next call can stop it. Count animates text and fill together, and serves
 * both the plain count and the end of the unlock sequence.
 */
#include "heroes/screens/shards/ProgressBar_HeroShards.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroShardProgres.h"
#include "ui/widgets/decor/PingAnimation.h"

REGISTER_COMPONENT(ProgressBar_HeroShards)

namespace {

constexpr float kShardCountSeconds = 1;
constexpr Ease kShardEase = Ease::InOutCirc;

}  // namespace

void ProgressBar_HeroShards::OnEnable() {
    convertValue->gameObject().SetActive(false);
}

// An animation killed midway leaves scale, overlay, text alpha and fill direction where they were,
// so each is put back here. The kill has to come first, or the tween could write over the reset.
void ProgressBar_HeroShards::Settle(ShardDisplay displayMode) {
    tweener.Kill();
    transform().SetLocalScale(Vec3(1));
    overlayImage->SetAlpha(0);
    textMeshRef->SetColor(Colors::kWhite);
    convertValue->gameObject().SetActive(false);
    fillBarRef->SetFill(ImageFill::Left);
    fillBarRef->SetSprite(displayMode == ShardDisplay::Locked ? lockedFill : unlockedFill);
}

void ProgressBar_HeroShards::ShowCount(int64_t count, int64_t required, ShardDisplay displayMode) {
    const std::string goal = displayMode == ShardDisplay::Locked ? Locale::GetString("String_Unlock") + ": " : "";
    textMeshRef->SetText(fmt::format("{}{}/{}", goal, count, required));
}

void ProgressBar_HeroShards::ShowExtraShards(int64_t count) {
    textMeshRef->SetText(fmt::format("{} {}", count, Utf8::ToUpper(Locale::GetString("String_Extra_Shards"))));
    fillBarRef->SetFillAmount(1);
}

// Returns true when there is nothing to animate. A maxed hero is tested first, so he gets the
// extra shards text even when animation is enabled.
bool ProgressBar_HeroShards::ShowAtRest(const HeroShardProgres& progress) {
    if (progress.isHeroMaxedOut) {
        ShowExtraShards(progress.inventoryShards);
        return true;
    }
    if (progress.animationEnabled) return false;
    ShowCount(progress.cumulatedShards, progress.unlockRequiredShards, ShardDisplay::Locked);
    fillBarRef->SetFillAmount(progress.progressAmount());
    return true;
}

Tween ProgressBar_HeroShards::Count(int64_t from, const HeroShardProgres& progress, ShardDisplay displayMode) {
    // Captures a copy of progress, since the tween goes on calling this after the caller's
    // reference may be gone.
    const auto show = [=, this](int64_t count) { ShowCount(count, progress.unlockRequiredShards, displayMode); };
    return Tween::Sequence(this)
        .Append(Tween::Integer(this, from, progress.to, kShardCountSeconds, show).SetEase(kShardEase))
        .Join(Tween::Fill(fillBarRef, progress.progressEnd(), kShardCountSeconds).SetEase(kShardEase));
}

void ProgressBar_HeroShards::InitializeBar(const HeroShardProgres& shardProgress, ShardDisplay displayMode,
                                           bool cumulateShard, int64_t shardsReceive) {
    // Comes before Settle, which picks the fill sprite by this mode.
    if (cumulateShard) displayMode = ShardDisplay::Locked;
    Settle(displayMode);
    if (ShowAtRest(shardProgress)) return;
    const int64_t required = shardProgress.unlockRequiredShards;
    // Works back to the count before the received shards were added. With 20 required, 5 cumulated
    // and 10 received, the bar starts at 15/20, a fill of 0.75.
    const int64_t before = required + shardProgress.cumulatedShards - shardsReceive;
    ShowCount(cumulateShard ? before : shardProgress.from, required, displayMode);
    fillBarRef->SetFillAmount(cumulateShard ? static_cast<float>(before) / static_cast<float>(required)
                                            : shardProgress.progressStart());
}

void ProgressBar_HeroShards::SetProgressBarValues(const HeroShardProgres& shardProgress, ShardDisplay displayMode) {
    InitializeBar(shardProgress, displayMode, false, 0);
    if (shardProgress.isHeroMaxedOut || !shardProgress.animationEnabled) return;
    tweener = Count(shardProgress.from, shardProgress, displayMode);
    // Reaching the requirement exactly does not ping: with 20 required, a count to 20 ends quietly
    // and one to 21 pings.
    if (shardProgress.to > shardProgress.unlockRequiredShards)
        tweener.OnComplete({this, [this] { ping->Play(2, 1, 2, 1.2f, 1.3f, 0.6f); }});
}

void ProgressBar_HeroShards::SetProgressBarWhenHeroIsMax(int64_t shardsNumber) {
    Settle(ShardDisplay::Unlocked);
    ShowExtraShards(shardsNumber);
    TextStyle style = convertValue->style();
    // Places the bar's width between widthMin and widthMax; a width halfway gives a font size
    // halfway. The clamp holds narrower or wider bars at the end sizes.
    const float share = (rectTransform().size().x - widthMin) / (widthMax - widthMin);
    style.fontSize = glm::mix(fontSizeMin, fontSizeMax, std::clamp(share, 0.f, 1.f));
    convertValue->SetStyle(style);
    convertValue->SetText(Utf8::ToUpper(Locale::GetString("String_Converted_To")));
    convertValue->gameObject().SetActive(true);
}

Tween ProgressBar_HeroShards::Flash(Transform& target, Image& overlay) {
    constexpr float kHalfSeconds = 0.3f;
    // The overlay starts clear, peaks at 0.3 seconds and is clear again at 0.6, the same span as
    // the punch inserted at 0.
    overlay.SetColor(Colors::kWhite.WithAlpha(0));
    return Tween::Sequence(overlay)
        .Append(Tween::Fade(overlay, 1, kHalfSeconds).SetEase(kShardEase))
        .Append(Tween::Fade(overlay, 0, kHalfSeconds).SetEase(kShardEase))
        .Insert(0, Tween::PunchScale(target, Vec3(0.2f), 2 * kHalfSeconds, 1, 1));
}

// The full bar drains, and comes back to count what is left over toward the first star to be bought.
void ProgressBar_HeroShards::PlayUnlockAnimation(const HeroShardProgres& shardProgress) {
    constexpr float kDrainAt = 1.5f, kReturnAt = 2.5f, kCountAt = 3, kFadeSeconds = 0.5f;
    Settle(ShardDisplay::Locked);
    textMeshRef->SetText(Locale::GetString("String_unlocked"));
    fillBarRef->SetFillAmount(1);
    // Runs while the bar is empty, so the new sprite and the restored fill direction do not show
    // as a jump.
    const auto startAfresh = [this, required = shardProgress.unlockRequiredShards] {
        ShowCount(0, required, ShardDisplay::Unlocked);
        fillBarRef->SetSprite(unlockedFill);
        fillBarRef->SetFill(ImageFill::Left);
    };
    // Times are seconds from the start: the flash ends at 0.6, the drain runs from 1.5 to 2, the
    // text returns from 2.5 and the count runs from 3 to 4. A negative from is raised to 0,
    // matching the count that startAfresh has shown.
    tweener =
        Tween::Sequence(this)
            .Append(Flash(transform(), *overlayImage))
            .InsertCall(kDrainAt, {this, [this] { fillBarRef->SetFill(ImageFill::Right); }})
            .Insert(kDrainAt, Tween::Fade(textMeshRef, 0, kFadeSeconds).SetEase(kShardEase))
            .Insert(kDrainAt, Tween::Fill(fillBarRef, 0, kFadeSeconds).SetEase(kShardEase))
            .InsertCall(kReturnAt, {this, startAfresh})
            .Insert(kReturnAt, Tween::Fade(textMeshRef, 1, kFadeSeconds).SetEase(kShardEase))
            .Insert(kCountAt, Count(std::max<int64_t>(shardProgress.from, 0), shardProgress, ShardDisplay::Unlocked));
}
