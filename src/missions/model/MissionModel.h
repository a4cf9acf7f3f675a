#pragma once

// Pending(missions)
struct MissionModel {
    int ruleSlotsUnlock = 0;
};
