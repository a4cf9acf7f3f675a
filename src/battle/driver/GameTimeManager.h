#pragma once

// Owns the speed of the game. The engine's time scale and fixed step are changed here and nowhere else.
class GameTimeManager {
public:
    // The factor of slow motion alone, and the whole time scale.
    static float standardTimeScale() { return state.slowMotion ? kBulletTimeSpeed : 1; }
    static float realTimeScale() { return standardTimeScale() * state.speedMultiplier; }

    static bool slowMotion() { return state.slowMotion; }
    static void SetSlowMotion(bool on);
    // What is set holds until the next recalculation.
    static float speedMultiplier() { return state.speedMultiplier; }
    static void SetSpeedMultiplier(float multiplier);
    static float baseSpeedMultiplier() { return state.baseSpeedMultiplier; }
    static void SetBaseSpeedMultiplier(float multiplier);

    // From the base, the speed power-up, the speed rule and the tournament's upgrade; 1 outside a battle.
    static void RecalculateSpeedMultiplier();
    static void UpdateGameTime();
    // How fast abilities recharge.
    static float GetAbilityCooldownMultiplier();

    static void Reset();

private:
    static constexpr float kBulletTimeSpeed = 0.4f;
    static constexpr float kDefaultFixedDeltaTime = 0.02f;

    struct State {
        bool slowMotion = false;
        float speedMultiplier = 1;
        float baseSpeedMultiplier = 1;
    };
    static State state;
};
