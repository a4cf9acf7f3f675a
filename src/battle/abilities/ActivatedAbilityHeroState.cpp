/*
 * Runs a hero's ability animations on a skeleton track and turns the track's callbacks into
 * ability steps, effects and sounds. Init looks up the animations, so it has to come before Begin,
 * which plays either the single animation or the first step of the sequence. From there
 * OnAnimationComplete moves currentAbilityStep on and plays the next step, until the list runs out
 * and the hero goes back to the default state. End takes the callbacks off the entry kept in
 * trackEntry.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"

#include "battle/abilities/AbilityManager.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/party/Party.h"
#include "ui/sound/SoundManager.h"

namespace {

constexpr float kStartEffectSeconds = 3;

}  // namespace

ActivatedAbilityHeroState::ActivatedAbilityHeroState(Hero& hero, bool overrideAnims, int track)
    : HeroState(hero, track), baseAbility(hero.ability), _overrideAnims(overrideAnims) {}

void ActivatedAbilityHeroState::Init() {
    InitAnimations();
    InitParticles();
}

void ActivatedAbilityHeroState::InitAnimations() {
    abilityAnimation = skeleton().FindAnimation(_heroAnims->activatedAbility);
    PoolManager::instance()->CreatePool(_hero->abilityParticles, 1);
    // A hero with a single animation leaves here with an empty sequence and no exit animation, so
    // both duration getters give 0.
    if (!_heroAnims->useNewAbilityAnimations) return;
    for (const std::string& name : _heroAnims->abilityAnimations)
        abilityAnimations.push_back(skeleton().FindAnimation(name));
    exitAbilityAnimation = skeleton().FindAnimation(_heroAnims->exitAbilityAnimation);
}

void ActivatedAbilityHeroState::InitParticles() {
    for (const ActivatedAbilityParticle& effect : baseAbility->abilityParticles) {
        if (effect.abilityParticle) PoolManager::instance()->CreatePool(effect.abilityParticle, 3);
    }
}

void ActivatedAbilityHeroState::Begin(HeroState* lastState) {
    _hero->HideAllWeapons(true);
    HeroState::Begin(lastState);
    // Reset before an animation plays, because OnAnimationStart hands this number to
    // PerformAbilityLogic and a second use would otherwise carry on from the old count.
    currentAbilityStep = 0;
    if (!baseAbility->isInstantAbility) PlayStartEffect();
    // _overrideAnims holds back only the sequence; a hero without the new animations plays the
    // single one even then.
    if (!_heroAnims->useNewAbilityAnimations) {
        PlayAbilityAnim(abilityAnimation, false);
    } else if (!_overrideAnims && !abilityAnimations.empty()) {
        PlayStep();
    }
}

void ActivatedAbilityHeroState::PlayStartEffect() {
    const Ref<GameObject> effect = usedParticles.Take(_hero->abilityParticles);
    BackgroundChooser::TempAttach(effect);
    effect->transform().SetPosition(_hero->transform().position());
    for (ParticleSystem* system : effect->GetComponentsInChildren<ParticleSystem>())
        system->startColor = ActivatedAbility::AbilityColor;
    EffectsManager::instance()->PlayEffect(effect->GetComponent<ParticleSystem>(), kStartEffectSeconds);
    AbilityManager::instance()->Show(&_hero->gameObject());
}

void ActivatedAbilityHeroState::End(HeroState* nextState) {
    HeroState::End(nextState);
    baseAbility->StopAllParticles(false);
    // Null if nothing went through PlayAbilityAnim. Otherwise the handlers must go, or an entry
    // that outlives the state could still advance the steps.
    if (trackEntry) {
        trackEntry->onStart.Remove({this, &ActivatedAbilityHeroState::OnAnimationStart});
        trackEntry->onComplete.Remove({this, &ActivatedAbilityHeroState::OnAnimationComplete});
    }
    // Goes through Play and not PlayAbilityAnim, so its end leaves currentAbilityStep alone and
    // merely empties the track.
    if (!_overrideAnims && exitAbilityAnimation) {
        Play(exitAbilityAnimation, false)->onComplete.Add({this, [this](TrackRef) { Play(nullptr, false); }});
    }
    StopAllParticles(false);
}

void ActivatedAbilityHeroState::Update(float) {
    // Cancels the standard game speed: at a scale of 2 the entry runs at 0.5, and the two multiply
    // to 1. Set in each update because a new entry may have taken the track.
    if (const TrackRef entry = skeleton().state().GetCurrent(trackIndex))
        entry->timeScale = 1 / GameTimeManager::standardTimeScale();
}

void ActivatedAbilityHeroState::LateUpdate(float) {
    FollowGrip(_hero->meleeWeapon.get());
}

TrackRef ActivatedAbilityHeroState::PlayAbilityAnim(const Animation* animation, bool looping) {
    trackEntry = Play(animation, looping);
    trackEntry->onStart.Add({this, &ActivatedAbilityHeroState::OnAnimationStart});
    // A loop gets no completion handler, so a looping last step holds the state until something
    // else ends it.
    if (!looping) trackEntry->onComplete.Add({this, &ActivatedAbilityHeroState::OnAnimationComplete});
    return trackEntry;
}

const Animation* ActivatedAbilityHeroState::PlayAlone(std::string_view name) {
    const Animation* animation = skeleton().FindAnimation(name);
    skeleton().state().ClearTracks();
    PlayAbilityAnim(animation, false);
    return animation;
}

void ActivatedAbilityHeroState::PlayStep() {
    const bool isLast = currentAbilityStep == abilityAnimations.count() - 1;
    PlayAbilityAnim(abilityAnimations[currentAbilityStep], isLast && _heroAnims->loopLastAnimation);
}

void ActivatedAbilityHeroState::OnAnimationStart(TrackRef) {
    PerformAbilityLogic(currentAbilityStep);
}

void ActivatedAbilityHeroState::OnAnimationComplete(TrackRef) {
    // Here the sequence does not decide when the state ends; that is left to others, as
    // EndingWithAnimation does with its own override.
    if (_overrideAnims || !_heroAnims->useNewAbilityAnimations) return;
    if (++currentAbilityStep < abilityAnimations.count()) {
        PlayStep();
    } else {
        _hero->ChangeToDefaultState();
    }
    // The count has already moved on: after step 0 of three this passes 1, and after the last step
    // it passes 3, by which time the change to the default state has been requested.
    PerformAbilityPostLogic(currentAbilityStep);
}

float ActivatedAbilityHeroState::GetAnimDuration() const {
    float seconds = 0;
    for (const Animation* animation : abilityAnimations) seconds += animation ? animation->duration() : 0;
    return seconds;
}

float ActivatedAbilityHeroState::GetExitAnimationDuration() const {
    return exitAbilityAnimation ? exitAbilityAnimation->duration() : 0;
}

// Unlike the exit in End, this one becomes trackEntry and does not loop, so LandingInTime finds
// the loop gone and does not start it again on the next update.
void ActivatedAbilityHeroState::PlayExitAnimation() {
    if (exitAbilityAnimation) PlayAbilityAnim(exitAbilityAnimation, false);
}

void ActivatedAbilityHeroState::ProcessEvent(TrackRef entry, const AnimationEvent& event) {
    HeroState::ProcessEvent(entry, event);
    ProcessSoundEvent(event.name);
    if (!_heroAnims->useNewAbilityAnimations) return;
    for (const ActivatedAbilityParticle& effect : baseAbility->abilityParticles) {
        if (effect.abilityParticle && effect.eventName == event.name) PlayBoundEffect(effect);
    }
}

void ActivatedAbilityHeroState::ProcessSoundEvent(std::string_view soundEventName) const {
    for (const auto& [eventName, soundClipName] : baseAbility->abilitySounds) {
        // An entry without a clip does not end the search, so a later entry for the same event can
        // still sound; the first one with a clip does.
        if (eventName != soundEventName || soundClipName.empty()) continue;
        SoundManager::instance()->PlaySound(soundClipName);
        return;
    }
}

void ActivatedAbilityHeroState::PlayBoundEffect(const ActivatedAbilityParticle& effect) {
    using enum AbilityParticleAttachPoint;
    EffectsManager& effects = *EffectsManager::instance();
    Zombie* target = _hero->currentTarget;
    const BoneRef ownBone = skeleton().FindBone(effect.attachBone);
    switch (effect.attachPoint) {
        case HeroBody: return PlayEffectOn(effect, _hero->transform(), ownBone);
        case AboveHeroHead: return PlayEffectOn(effect, _hero->transform(), skeleton().FindBone("head"));
        case WeaponGrip: {
            // The hero's own bone comes first. Without it the effect sits on the current weapon,
            // and without a weapon on the hero.
            const Weapon* weapon = ownBone ? nullptr : _hero->currentWeapon.get();
            return PlayEffectOn(effect, weapon ? weapon->transform() : _hero->transform(), ownBone);
        }
        case EntireTeam:
            for (const Hero* member : Party()) PlayEffectOn(effect, member->transform(), {});
            return;
        case Target:
            // The bone is looked up in the zombie's skeleton, not the hero's, and without a target
            // no effect plays.
            if (target) PlayEffectOn(effect, target->transform(), target->skeleton->FindBone(effect.attachBone));
            return;
        case TargetPoint:
            if (target)
                usedParticles.Add(
                    effects.PlayEffect(effect.abilityParticle, &target->transform(), false)->gameObject());
            return;
        case PlayeArea: return usedParticles.Add(effects.PlayEffect(effect.abilityParticle, Vec3(0))->gameObject());
    }
}

void ActivatedAbilityHeroState::PlayEffectOn(const ActivatedAbilityParticle& effect, Transform& target,
                                             const BoneRef& bone) {
    GameObject& copy = EffectsManager::instance()
                           ->PlayEffect(effect.abilityParticle, &target, effect.followTarget, bone)
                           ->gameObject();
    if (!effect.followTarget) BackgroundChooser::TempAttach(&copy);
    usedParticles.Add(copy);
}
