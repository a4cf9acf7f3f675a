/*
 * Repeats for as long as AnimateButton runs: wait out the cooldown, ask for the map icons afresh,
 * and if there are some, swap them in one by one before the default icon returns. Each move is
 * awaited, so two moves never fight over the icon's position, while the highlight fades alongside.
 */
#include "liveops/events/screens/AnimateEventsButton.h"

#include "core/util/CoroutineUtils.h"
#include "core/util/RandomLists.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Image.h"
#include "liveops/events/EventsManager.h"

REGISTER_COMPONENT(AnimateEventsButton)

Routine AnimateEventsButton::AnimateButton() {
    iconRef->SetSprite(defaultIcon);
    highlightIconRef->SetAlpha(0);
    Lower(0);
    while (true) {
        co_await Seconds(animationCooldownSeconds);
        const List<const Sprite*> icons = EventsManager::GetMapIcons();
        if (!icons.empty()) co_await ShowInTurn(icons);
    }
}

Routine AnimateEventsButton::ShowInTurn(List<const Sprite*> icons) {
    co_await Seconds(1);
    co_await DecendIcon();
    // Not awaited, so the fade overlaps the first rise and takes a third of its time.
    StartRoutine(CoroutineUtils::FadeGraphic(highlightIconRef, iconAscendTime / 3, 0, 1));
    while (!icons.empty()) {
        // Taking icons out of this routine's own list shows each entry once, in random order, and
        // ends the loop.
        co_await AscendIcon(RemoveRandom(icons));
        co_await Seconds(animationCooldownSeconds);
        co_await DecendIcon();
    }
    StartRoutine(CoroutineUtils::FadeGraphic(highlightIconRef, iconDecendTime / 3, 1, 0));
    co_await AscendIcon(defaultIcon);
}

Routine AnimateEventsButton::DecendIcon() {
    for (float time = 0; time < iconDecendTime; time += Time::delta()) {
        Lower(iconDecendAnimation.Evaluate(time / iconDecendTime));
        co_await NextFrame();
    }
    // The loop stops short of the curve's end, so the final depth is set outright. A duration of
    // zero skips the loop, and with it the division.
    Lower(1);
}

Routine AnimateEventsButton::AscendIcon(const Sprite* icon) {
    iconRef->SetSprite(icon);
    for (float time = 0; time < iconAscendTime; time += Time::delta()) {
        // The curve is turned round to rise: at 0.25 the depth is 0.75, which puts the icon at y =
        // -75.
        Lower(1 - iconAcendAnimation.Evaluate(time / iconAscendTime));
        co_await NextFrame();
    }
    Lower(0);
}

void AnimateEventsButton::Lower(float depth) {
    iconRef->rectTransform().SetAnchoredPosition({0, -depth * yMaxHeight});
}
