/*
 * Ties a hero's states to the events of the skeleton. Begin subscribes ProcessEvent and End
 * removes the same pair of object and method, so the two calls have to match, or a state that is
 * over would go on reacting. ProcessEvent is virtual, so the subscription reaches the override of
 * a derived state. Main and additive states share this scheme, but only the main one also empties
 * its track at the end.
 */
#include "battle/combat/heroes/states/HeroState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/combat/weapons/SpecialWeapon.h"
#include "engine/base/Strings.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "ui/sound/SoundManager.h"

HeroState::HeroState(Hero& hero, int trackIndex)
    : _hero(&hero),
      _heroAnims(hero.GetComponentInChildren<HeroAnimations>()),
      _heroEvents(hero.GetComponentInChildren<HeroEvents>()),
      trackIndex(trackIndex) {}

void HeroState::Begin(HeroState*) {
    skeleton().state().onEvent.Add({this, &HeroState::ProcessEvent});
}

void HeroState::End(HeroState*) {
    skeleton().state().onEvent.Remove({this, &HeroState::ProcessEvent});
    skeleton().state().SetEmptyAnimation(trackIndex);
}

void HeroState::ProcessEvent(TrackRef, const AnimationEvent& event) {
    // The mark may stand anywhere in the name: "PLAY_step" plays "step", and "a_PLAY_b" plays
    // "a_b".
    constexpr std::string_view kSoundMark = "PLAY_";
    if (Strings::Contains(event.name, kSoundMark))
        SoundManager::instance()->PlaySound(Strings::Replace(event.name, kSoundMark, ""));
}

WorldSkeleton& HeroState::skeleton() const {
    return *_hero->skeleton;
}

TrackRef HeroState::Play(const Animation* animation, bool loop) const {
    return skeleton().state().SetAnimation(trackIndex, animation, loop);
}

// A null weapon fails every cast, so the slot stays empty and nothing moves. The same goes for a
// special weapon without a grip; one with a grip uses the ranged slots.
void HeroState::FollowGrip(Weapon* weapon) const {
    SlotRef slot;
    if (const auto* gun = dynamic_cast<RangedWeapon*>(weapon)) slot = _hero->gripSlots[static_cast<int>(gun->grip)];
    if (const auto* club = dynamic_cast<MeleeWeapon*>(weapon))
        slot = _hero->gripSlotsMelee[static_cast<int>(club->meleeGrip)];
    if (const auto* special = dynamic_cast<SpecialWeapon*>(weapon)) {
        if (const auto grip = special->HeldLike()) slot = _hero->gripSlots[static_cast<int>(*grip)];
    }
    if (slot) _hero->WeaponFollowAttachment(weapon, slot.bone());
}

AdditiveState::AdditiveState(Hero& hero, int trackIndex)
    : _hero(&hero), _heroAnims(hero.GetComponentInChildren<HeroAnimations>()), trackIndex(trackIndex) {}

void AdditiveState::Begin() {
    _hero->skeleton->state().onEvent.Add({this, &AdditiveState::ProcessEvent});
    stateActive = true;
}

void AdditiveState::End() {
    _hero->skeleton->state().onEvent.Remove({this, &AdditiveState::ProcessEvent});
    stateActive = false;
}
