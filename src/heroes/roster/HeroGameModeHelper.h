#pragma once

#include "engine/base/Enum.h"

// The weekly tournament keeps hero levels, skills and equipment of its own.
ENUM(HeroGameModeEnum, eMain = 1, eCrux = 2);

// Chooses the mode whose progress heroes, weapons and trinkets read and write.
class HeroGameModeHelper {
public:
    // Holds a mode until the end of the block. It must not live across a co_await.
    class [[nodiscard]] Scope {
    public:
        explicit Scope(HeroGameModeEnum mode) { Push(mode); }
        Scope(const Scope&) = delete;
        ~Scope() { Pop(); }
    };

    // The mode pushed last, or else that of the current mission.
    static HeroGameModeEnum ActiveMode();
    static void Push(HeroGameModeEnum mode);
    static void Pop();
};
