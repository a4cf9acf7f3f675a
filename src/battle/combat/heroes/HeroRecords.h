#pragma once

#include <string>

#include "engine/scene/Component.h"

// The names of the animations that a hero's states play.
class HeroAnimations : public Component {
public:
    FIELDS(runUnitsPerSecond, fall, death, walk, win, activatedAbility, useNewAbilityAnimations, abilityAnimations,
           loopLastAnimation, exitAbilityAnimation)

    // The ground speed at which the walk looks right.
    float runUnitsPerSecond = 20;
    // Played once before the loop of lying dead.
    std::string fall;
    std::string death;
    std::string walk;
    std::string win;
    // The ability plays this one, or with useNewAbilityAnimations the sequence below.
    std::string activatedAbility;
    bool useNewAbilityAnimations = false;
    List<std::string> abilityAnimations;
    bool loopLastAnimation = false;
    std::string exitAbilityAnimation;
};

// The names of the animation events at which a hero's weapons and ability go off.
class HeroEvents : public Component {
public:
    FIELDS(fire, fireSecondGun, fireSpecial, fireAbility)

    std::string fire;
    std::string fireSecondGun;
    std::string fireSpecial;
    std::string fireAbility;
};

// How far a weapon's picture is moved in the hand, for each melee and each ranged grip.
class HeroOffsets : public Component {
public:
    FIELDS(animationOffsets, animationOffsetsRanged)

    List<Vec2> animationOffsets;
    List<Vec2> animationOffsetsRanged;
};
