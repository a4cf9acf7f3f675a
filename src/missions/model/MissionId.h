#pragma once

// Pending(missions)
struct MissionId {
    static constexpr char FTUE[] = "Miss_PvE_FTUE";
    static constexpr char Burlington[] = "Miss_PvE_01_Burlington";
};
