#pragma once

class Mission;

// The rule that runs the early stages of a mission faster: a share of a raid's stages, or elsewhere a share of the
// highest stage that the player has reached in the story.
struct SpeedRule {
    static SpeedRule Of(const Mission& mission);

    // Where the speed-up ends.
    float lastStage = 0;
    bool isActive = false;
};
