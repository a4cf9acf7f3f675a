/*
 * The hero is free to fight during the taunt because the state lasts only as long as the opening
 * gesture. It then starts the idle loop on a separate track and hands him back to his default
 * state. The loop plays on without the state until CleanupAbility clears its track, and Finish
 * plays the closing gesture.
 */
#include "battle/abilities/Taunting.h"
#include "engine/skeleton/WorldSkeleton.h"

// Makes a target of himself and fights on: the taunt's animations lie over those of his weapons. Only the player's use
// draws the zombies.
class TauntActivatedAbility : public TauntingAbility {
public:
    // The gestures and the idle loop have a track each, so the closing gesture can play and fade
    // without replacing the loop.
    static constexpr int kGestureTrack = 10;
    static constexpr int kIdleTrack = 11;

    void Finish() override {
        TauntingAbility::Finish();
        tracks().SetAnimation(kGestureTrack, tauntAnimEnd, false);
        // Queued behind the closing gesture, it lets the track fade out. Without it the gesture's
        // last pose would stay on top of the weapon animations.
        tracks().AddEmptyAnimation(kGestureTrack);
    }

    DERIVED_FIELDS(ActivatedAbility, tauntAnimStart, tauntAnimIdle, tauntAnimEnd)

    std::string tauntAnimStart;
    std::string tauntAnimIdle;
    std::string tauntAnimEnd;

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CustomUseHandler() override {
        TauntingAbility::CustomUseHandler();
        DoTaunt();
    }

    void CleanupAbility() override {
        TauntingAbility::CleanupAbility();
        // The test comes first because tracks() goes straight through the skeleton pointer.
        if (hero().skeleton) tracks().ClearTrack(kIdleTrack);
    }

    AnimationState& tracks() const { return hero().skeleton->state(); }
};

class TauntAbilityState : public AbilityState<TauntActivatedAbility> {
public:
    explicit TauntAbilityState(Hero& hero) : AbilityState(hero, true, TauntActivatedAbility::kGestureTrack) {}

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        PlayAbilityAnim(startAnimation, false);
    }

private:
    void InitAnimations() override {
        startAnimation = skeleton().FindAnimation(ability().tauntAnimStart);
        idleAnimation = skeleton().FindAnimation(ability().tauntAnimIdle);
        AbilityState::InitAnimations();
    }

    void OnAnimationComplete(TrackRef) override { PlayIdleAnim(); }

    void PlayIdleAnim() {
        // A mix duration of 0 puts the idle pose in place at once, with no blend from an empty
        // track. It has to be set before the next line takes the hero out of this state.
        skeleton().state().SetAnimation(TauntActivatedAbility::kIdleTrack, idleAnimation, true)->mixDuration = 0;
        _hero->ChangeToDefaultState();
    }

    const Animation* startAnimation = nullptr;
    const Animation* idleAnimation = nullptr;
};

std::unique_ptr<ActivatedAbilityHeroState> TauntActivatedAbility::CreateState() {
    return std::make_unique<TauntAbilityState>(hero());
}

REGISTER_COMPONENT(TauntActivatedAbility)
