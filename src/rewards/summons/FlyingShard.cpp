#include "rewards/summons/FlyingShard.h"

#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/decor/PingAnimation.h"

REGISTER_COMPONENT(FlyingShard)

void FlyingShard::PlayShardAnimation(const Sprite* shard, int amount, Callback onLanded) {
    flight.Kill();
    gameObject().GetComponent<Image>()->SetSprite(shard);
    shardsNumberText->SetText(fmt::format("+{}", amount));
    transform().SetLocalPosition(Vec3(defaultShardAnimationPosition, 0));
    const Ref<CanvasGroup> group = gameObject().GetComponent<CanvasGroup>();
    group->SetAlpha(0);
    flight = Tween::Sequence(this)
                 .AppendWait(delay)
                 .Append(Tween::LocalMoveX(transform(), 0, tweenTime).SetEase(Ease::Linear))
                 .Join(Tween::Fade(group, 1, tweenTime))
                 .AppendWait(tweenTime)
                 .Append(Tween::LocalMoveY(transform(), 0, tweenTime / 2).SetEase(Ease::OutBounce))
                 .AppendCall({this, &FlyingShard::Land})
                 .AppendCall(std::move(onLanded))
                 .Append(Tween::Fade(group, 0, tweenTime));
}

void FlyingShard::Land() {
    pingShard->Play(2, 1, 2, 1.2f, 1.3f, 0.6f);
    SoundManager::instance()->PlaySound("summon_shard");
}
