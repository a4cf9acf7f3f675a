#pragma once

#include <cstdint>

// How far a hero's shards go toward the next goal, the unlock or one more star, as the screens' bars show it.
struct HeroShardProgres {
    float progressAmount() const { return Share(cumulatedShards); }
    float progressStart() const { return Share(from); }
    float progressEnd() const { return Share(to); }
    void EnableProgressAnimation(int64_t fromShards, int64_t toShards) {
        from = fromShards;
        to = toShards;
        animationEnabled = true;
    }

    // A pull that unlocks a hero spends shards, so its count starts below 0 or does not move.
    bool AnimatesUnlock() const { return animationEnabled && !isHeroMaxedOut && (from < 0 || from == to); }

    int64_t unlockRequiredShards = 0;
    int64_t inventoryShards = 0;
    // For a locked hero this includes the shards already spent on stars.
    int64_t cumulatedShards = 0;
    bool isHeroMaxedOut = false;
    int64_t from = 0;
    int64_t to = 0;
    bool animationEnabled = false;

private:
    float Share(int64_t shards) const {
        if (shards >= unlockRequiredShards) return 1;
        return static_cast<float>(shards) / static_cast<float>(unlockRequiredShards);
    }
};
