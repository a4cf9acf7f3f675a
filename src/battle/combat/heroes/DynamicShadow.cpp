/*
 * Fits a hero's shadow to the current pose. OnStart gathers the bones that matter once; every late
 * update then takes their bounding box for the width and their weighted mean x for the position.
 */
#include "battle/combat/heroes/DynamicShadow.h"

#include "engine/skeleton/WorldSkeleton.h"

REGISTER_COMPONENT(DynamicShadow)

namespace {

constexpr std::string_view whitelist[] = {"body",   "spine",  "body3",    "head",      "hand11",   "hand12",
                                          "hand13", "hand21", "hand22",   "hand23",    "hip",      "leg11",
                                          "leg12",  "leg13",  "leg21_sk", "leg21_sk2", "leg21_sk3"};
// Bones this high hardly pull the shadow.
constexpr float kWeightlessHeight = 10;
constexpr float kShadowSpread = 2.5f;

}  // namespace

void DynamicShadow::OnStart() {
    const Ref<WorldSkeleton> skel = gameObject().parent()->parent()->GetComponentInChildren<WorldSkeleton>(true);
    for (const std::string_view name : whitelist) {
        // Puppets may lack some of these bones; those are left out.
        if (const BoneRef bone = skel->FindBone(name)) bones.push_back(bone);
    }
}

void DynamicShadow::OnLateUpdate() {
    if (bones.empty()) return;
    Vec2 low(INFINITY), high(-INFINITY);
    float weightedX = 0, totalWeight = 0;
    for (const BoneRef& bone : bones) {
        const Vec2 place = bone.skeletonPosition();
        low = glm::min(low, place);
        high = glm::max(high, place);
        // A bone at height 0 weighs 10, one at height 8 weighs 2. The floor of 0.01 keeps the
        // total above zero for the division below.
        const float weight = Math::Clamp(kWeightlessHeight - place.y, 0.01f, kWeightlessHeight);
        weightedX += place.x * weight;
        totalWeight += weight;
    }
    const Transform& parent = gameObject().parent()->transform();
    // Both corners go through the parent, so its scale counts, and a mirrored parent still gives a
    // positive width.
    const float width =
        std::abs(parent.TransformPoint({high, 0}).x - parent.TransformPoint({low, 0}).x) * kShadowSpread;
    transform().SetLocalScale({width, width / 5 + 3, 1});
    transform().SetLocalPosition({weightedX / totalWeight, 0.1f, 0});
}
