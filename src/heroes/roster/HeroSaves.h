#pragma once

#include <string>

#include "core/numbers/GVNumber.h"
#include "engine/base/Fields.h"
#include "engine/time/DateTime.h"

// The progress of a hero that all game modes share.
struct HeroMetaSave {
    // Legacy: owned from a time when fewer stars unlocked the hero.
    NESTED_ENUM(LockState, Uncertain = 0, Locked = 10, Legacy = 20, Unlocked = 30);

    FIELDS(stars, attachedToMission, heroLockState)

    int stars = 0;
    // Where the hero fights or works: a mission, a mine or a node. Empty at home.
    std::string attachedToMission;
    LockState heroLockState = LockState::Uncertain;
};

// The progress of a hero in one game mode.
struct HeroGameModeSave {
    static constexpr int kNoWeapon = -1;
    static constexpr int kNoTrinket = 0;
    static constexpr int kTrinketSlots = 3;

    void OnBeforeSerialize();
    void OnAfterDeserialize();

    FIELDS(skillPoints, heroLevel, heroMaxLevel, heroLevelIncrement, autoAssign, _chargeStartTime, _dieTime,
           healthPercent, shieldPercent, _dpsBase, _dpsTier, _hpBase, _hpTier, equipedMelee, equipedRanged,
           equipedSpecial, meleeData, rangedData, specialData, equipedTrinketIds)

    // The level of each node of the skill tree.
    List<int> skillPoints;
    int heroLevel = 1;
    int heroMaxLevel = 1;
    // Steps bought toward the next level.
    int heroLevelIncrement = 0;
    bool autoAssign = false;
    // The smallest date means that the ability is ready, and that the hero is alive.
    DateTime chargeStartTime;
    DateTime dieTime;
    // Fractions of the maximum.
    float healthPercent = 1;
    float shieldPercent = 0;
    // As the battle last computed them, for offline progress.
    GVNumber currentDPS;
    GVNumber currentHealth;
    // Template ids.
    std::string equipedMelee, equipedRanged, equipedSpecial;
    // Instance ids.
    int meleeData = kNoWeapon, rangedData = kNoWeapon, specialData = kNoWeapon;
    List<int> equipedTrinketIds = List<int>(kTrinketSlots, kNoTrinket);

private:
    // The stored forms of the dates and big numbers.
    int64_t _chargeStartTime = 0, _dieTime = 0;
    double _dpsBase = 0, _hpBase = 0;
    int _dpsTier = 0, _hpTier = 0;
};
