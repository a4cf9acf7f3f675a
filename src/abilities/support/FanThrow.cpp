/*
 * Animates one pooled item for each squad member. ThrowToSquad prepares an item, starts a Move
 * routine for it on the ability and pauses before the next, so several can be in the air at once.
 * Move takes its item up to its own top, then down to the receiver, plays the glow and returns the
 * item to the pool.
 */
#include "abilities/support/FanThrow.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/effects/EffectsManager.h"
#include "core/pools/PoolManager.h"
#include "heroes/party/Party.h"

namespace {

Routine Move(Ref<Transform> item, Vec3 start, Vec3 top, Ref<Hero> receiver, FanThrow fan) {
    // The receiver is tested again every frame, so the flight breaks off if the hero disappears.
    // With 0.1 seconds each way, the item is half way up at 0.05 and half way down at 0.15.
    for (float elapsed = 0; elapsed <= fan.flyTime + fan.landTime && receiver; elapsed += Time::delta()) {
        const float falling = elapsed - fan.flyTime;
        // The way down reads the receiver's position afresh each frame, so the item still reaches
        // a hero who moves.
        item->SetPosition(falling < 0 ? glm::mix(start, top, elapsed / fan.flyTime)
                                      : glm::mix(top, receiver->transform().position(), falling / fan.landTime));
        item->SetEulerAngles({0, 0, fan.rotationSpeed * elapsed});
        co_await NextFrame();
    }
    if (receiver) EffectsManager::instance()->PlayEffect(fan.glowEffect, &receiver->transform(), false);
    // Done even when the receiver is gone, or the item would not get back to the pool from here.
    PoolManager::Release(&item->gameObject());
}

}  // namespace

Routine ThrowToSquad(ActivatedAbility& ability, FanThrow fan) {
    const Vec3 start = HandPoint(ability.hero()) + Vec3(0, fan.handYOffset, 0);
    // Fetched once, because the loop waits between throws and its indices must keep their meaning.
    const List<Ref<Hero>> squad = Party();
    for (int index = 0; index < squad.count(); ++index) {
        const Ref<GameObject> item = ability.objectsToRelease.Take(fan.itemTemplate);
        item->GetComponentInChildren<SpriteRenderer>()->sprite = fan.sprites[index % fan.sprites.count()];
        // Even indices go right and odd ones left, with a wider step for each pair: 0, 1, 2 and 3
        // give 1, -1, 2 and -2.
        const int steps = (index / 2 + 1) * (index % 2 == 0 ? 1 : -1);
        const Vec3 top{start.x + fan.spreadOffset * static_cast<float>(steps), fan.throwHeight, start.z};
        ability.StartRoutine(Move(&item->transform(), start, top, squad[index], fan));
        co_await Seconds(fan.timeBetweenItems);
    }
}
