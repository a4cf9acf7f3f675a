#pragma once

// Pending(missions)
struct MissionId {
    static constexpr char Burlington[] = "Miss_PvE_01_Burlington";
};
