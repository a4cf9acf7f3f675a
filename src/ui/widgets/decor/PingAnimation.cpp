/*
 * Builds one sequence of scaling and fading on the first Play and restarts it on each later one.
 * The images are enabled only for the length of a run: Play turns them on, and the end of the
 * sequence turns them off.
 */
#include "ui/widgets/decor/PingAnimation.h"

#include "engine/ui/Image.h"

REGISTER_COMPONENT(PingAnimation)

namespace {

constexpr float kSecondRingDelay = 0.3f;

// Runs from the flash to the colour the image already has, so the image's own colour decides how
// the fade ends.
Tween FadeFrom(Ref<Image> image, Color flash, float seconds) {
    return Tween::Tint(image, flash, seconds).From();
}

}  // namespace

void PingAnimation::Play(float ringScale, float ringDuration, float particlesScale, float particlesDuration,
                         float secondRingScale, float secondRingDuration) {
    if (!seq) {
        // The scale tweens name only where they end, so the starting sizes must be set before they
        // run. The first ring starts at the size it already has.
        particles->transform().SetLocalScale(Vec3(0.5f));
        ring2->transform().SetLocalScale(Vec3(0.01f));
        // Kept alive after it completes, because Restart needs it again. The images go off when
        // the longest tween ends, after 1.2 seconds at the earliest, when the particles have
        // faded.
        seq =
            Tween::Sequence(this)
                .Insert(0, Tween::Scale(ring->transform(), ringScale, ringDuration).SetEase(Ease::OutQuint))
                .Insert(0, FadeFrom(ring, Colors::kWhite, 1).SetEase(Ease::OutQuint))
                .Insert(0,
                        Tween::Scale(particles->transform(), particlesScale, particlesDuration).SetEase(Ease::OutSine))
                .Insert(0, FadeFrom(particles, Colors::kWhite, 1.2f).SetEase(Ease::OutSine))
                .Insert(kSecondRingDelay,
                        Tween::Scale(ring2->transform(), secondRingScale, secondRingDuration).SetEase(Ease::OutQuint))
                .Insert(kSecondRingDelay, FadeFrom(ring2, Colors::kWhite.WithAlpha(0.3f), 0.6f).SetEase(Ease::OutQuint))
                .OnComplete([this] { ShowImages(false); })
                .KeepAlive();
    }
    // The end of the last run turned the images off, so they are turned on before the restart.
    ShowImages(true);
    seq.Restart();
}

void PingAnimation::ShowImages(bool shown) {
    for (const Ref<Image> image : {ring, ring2, particles}) image->SetEnabled(shown);
}
