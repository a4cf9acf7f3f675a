/*
 * Hands bones over to a small physics world and copies the bodies' motion back as pins on the
 * skeleton. Applying fixes the mapping between skeleton and plane, builds a body for each chosen
 * bone and pins at once; updates then step the world and pin again until removal releases the
 * bones. The lists of limbs and bodies run in parallel, so an index in one is valid in the other.
 */
#include "engine/physics/Ragdoll.h"

#include "engine/skeleton/WorldSkeleton.h"

REGISTER_COMPONENT(Ragdoll)

namespace {

int appliedRagdolls = 0;

// Relies on parents having lower indices than their children: the walk up stops at the ancestor or
// passes below it. With an ancestor of -1 it runs out past the root, so any bone counts.
bool DescendsFrom(const SkeletonData& data, int bone, int ancestor) {
    while (bone > ancestor) bone = data.bones()[bone].parent;
    return bone == ancestor;
}

}  // namespace

Ragdoll::~Ragdoll() {
    if (isApplied()) --appliedRagdolls;
}

int Ragdoll::appliedCount() {
    return appliedRagdolls;
}

void Ragdoll::Apply(bool breakApart) {
    puppet = GetComponentInParent<WorldSkeleton>();
    const SkeletonData& current = puppet->skeleton().data();
    const int start = startingBone.empty() ? -1 : current.GetBone(startingBone);
    const Vec2 scale = Vec2(puppet->transform().worldScale()) * puppet->scale();
    // Checked before the earlier bodies are dropped. PinBones divides by this scale, and the
    // negated comparison also turns away a mass that is not a number.
    if (scale.x == 0 || scale.y == 0 || !(boneMass > 0)) throw GameError("a ragdoll needs a size and a mass");

    // Must come before the world is created, as that is what `isApplied` looks at. Applying again
    // does not count twice.
    if (!isApplied()) ++appliedRagdolls;
    data = &current;
    bodies_.clear();
    limbs.clear();
    world.emplace(gravity, groundHeight);
    skeletonToPlane = Affine::From(puppet->transform().position(), 0, scale);
    for (int bone = 0; bone < data->bones().count(); ++bone) {
        if (data->bones()[bone].radius > 0 && DescendsFrom(*data, bone, start)) AddLimb(bone, breakApart);
    }
    PinBones();
}

void Ragdoll::AddLimb(int index, bool breakApart) {
    const BoneData& bone = data->bones()[index];
    const Affine place = skeletonToPlane * puppet->skeleton().PlaceOf(index);
    const float radius = bone.radius * glm::length(place.x);
    const RigidBody body = world->AddLimb(bone.name, place.origin, place.Point(bone.tip), radius, boneMass);

    // The limbs come parents first, so the last ancestor among them is the nearest.
    int above = limbs.count() - 1;
    while (above >= 0 && !DescendsFrom(*data, index, limbs[above].bone)) --above;
    if (above >= 0 && !breakApart && !breakList.Contains(bone.name)) {
        world->Join(bodies_[above], body, place.origin, bone.swing);
    }
    // Places the bone relative to its body's starting position, so that PinBones can recover the
    // bone from wherever the body goes.
    limbs.push_back({index, Affine::From(-body.position(), 0) * place});
    bodies_.push_back(body);
}

void Ragdoll::Remove() {
    if (!isApplied()) return;
    --appliedRagdolls;
    // Once the skeleton shows other data, the stored indices no longer belong to its bones, so
    // nothing is unpinned.
    if (puppet && puppet->data() == data) {
        for (const Limb& limb : limbs) puppet->skeleton().Pin(limb.bone, std::nullopt);
    }
    world.reset();
    bodies_.clear();
    limbs.clear();
}

void Ragdoll::OnUpdate() {
    if (!isApplied()) return;
    if (!puppet || puppet->data() != data) return Remove();
    world->Step(Time::delta());
    PinBones();
}

void Ragdoll::PinBones() {
    // `skeletonToPlane` has no rotation, so inverting its scale and origin is enough. With origin
    // 10 and scale 2, a point at 14 comes back as 14 * 0.5 - 5 = 2.
    const Vec2 shrink = 1.f / Vec2(skeletonToPlane.x.x, skeletonToPlane.y.y);
    const Affine planeToSkeleton = Affine::From(-skeletonToPlane.origin * shrink, 0, shrink);
    for (int i = 0; i < limbs.count(); ++i) {
        const Affine body = Affine::From(bodies_[i].position(), bodies_[i].rotation());
        // Read from the right: bone to body, body to plane, plane to skeleton.
        puppet->skeleton().Pin(limbs[i].bone, planeToSkeleton * body * limbs[i].boneToBody);
    }
}
