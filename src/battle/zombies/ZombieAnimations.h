#pragma once

#include "engine/scene/Component.h"

class Animation;

// The skeleton tracks that zombies use.
namespace ZombieAnimLayers {
inline constexpr int Base = 0;
inline constexpr int IdleOverlay = 1;
// And upward, one for each zap pose.
inline constexpr int Modifiers = 5;
inline constexpr int Hit = 15;
inline constexpr int Additive = 20;
}  // namespace ZombieAnimLayers

// A walk, and the ground speed that it suits at its normal pace.
struct AnimationData {
    std::string animationName;
    float unitsPerSecond = 1;

    FIELDS(animationName, unitsPerSecond)
};

struct AnimPair {
    const Animation* anim = nullptr;
    float unitsPerSecond = 1;
};

// The names of the skeleton animations that a kind of zombie plays.
class ZombieAnimations : public Component {
public:
    FIELDS(idle, waiting, runBase, walk, attack, dieAnimations, hit, hitMelee, knockFront, knockBack, zapAnimation,
           headbanging, holdup)

    std::string idle;
    std::string waiting;
    std::string runBase;
    List<AnimationData> walk;
    List<std::string> attack;
    List<std::string> dieAnimations;
    std::string hit;
    std::string hitMelee;
    std::string knockFront;
    std::string knockBack;
    List<std::string> zapAnimation;
    std::string headbanging;
    std::string holdup;
};
