#pragma once

// The developer menus have no actions. What remains of them is the switches that the game reads, at their defaults.

struct CheatsMenu {
    static constexpr bool enableCombatFeedback = true;
    static constexpr bool shortAbilityCooldowns = false;
    // Off, a game loads with its tutorials finished. LaunchOptions sets it.
    static inline bool tutorialsActive = true;
    static constexpr bool toggleDebug = false;
};

struct CheatsMenuMap {
    static constexpr bool damageOnTap = true;
    static constexpr bool goldOnTap = false;
    static constexpr bool zombieTapFeedback = true;

    static void ShowPopup() {}
};
