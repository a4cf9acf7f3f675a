/*
 * Works out a skeleton's pose and draws it. Changes to the rest pose, layers, pins or hook mark
 * the result stale. The next reader calls Refresh, which copies the rest pose, applies the layers
 * track by track, runs the hook, places the bones and lets the constraints turn some of them.
 * SpriteOf and CornersOf read that result without refreshing, so SlotsInDrawOrder or another
 * refreshing call has to come first. Bones are placed in index order, which needs parents to come
 * before their children.
 */
#include "engine/skeleton/Skeleton.h"

#include <numeric>

#include "engine/render/Batcher.h"

namespace {

// Below this weight a layer leaves attachments and drawing order alone.
constexpr float kSwitchWeight = 0.5f;

void FadeTowards(Pose& pose, const Pose& to, float fade) {
    for (size_t i = 0; i < pose.bones.size(); ++i) {
        BonePose& bone = pose.bones[i];
        bone.position = Math::LerpUnclamped(bone.position, to.bones[i].position, fade);
        // Takes the short way round: from 350 to 10 degrees, a fade of 0.5 adds 10 instead of
        // taking away 170.
        bone.rotation += Math::DeltaAngle(bone.rotation, to.bones[i].rotation) * fade;
        bone.scale = Math::LerpUnclamped(bone.scale, to.bones[i].scale, fade);
    }
    for (size_t i = 0; i < pose.slots.size(); ++i) {
        const Color color = Math::LerpUnclamped(pose.slots[i].color, to.slots[i].color, fade);
        // Attachment and order cannot be blended, so they switch to the incoming layer's at once,
        // whatever the fade.
        pose.slots[i] = {to.slots[i].attachment, color, to.slots[i].order};
    }
    for (size_t i = 0; i < pose.constraintMixes.size(); ++i) {
        pose.constraintMixes[i] = Math::LerpUnclamped(pose.constraintMixes[i], to.constraintMixes[i], fade);
    }
}

// The angle between the sides a and b of a triangle, as near as the three lengths allow.
float CornerDegrees(float a, float b, float opposite) {
    // The law of cosines: sides 3 and 4 opposite 5 give 90. Lengths that close no triangle would
    // leave the range of acos, so 1, 1 and 3 are clamped to 180. Neither a nor b may be 0.
    return std::acos(Math::Clamp((a * a + b * b - opposite * opposite) / (2 * a * b), -1, 1)) * Math::kRadToDeg;
}

}  // namespace

Skeleton::Skeleton(const SkeletonData& data)
    : data_(data),
      skin_(&data.defaultSkin()),
      chosen(data.slots().size()),
      pins(data.bones().size()),
      places(data.bones().size()),
      drawOrder(data.slots().size()),
      recolored(data.slots().size()) {
    std::iota(drawOrder.begin(), drawOrder.end(), 0);
    // Mixes are filled only here; going back to the setup pose does not touch them.
    for (const ConstraintData& constraint : data.constraints()) rest.constraintMixes.push_back(constraint.mix);
    SetBonesToSetupPose();
    SetSlotsToSetupPose();
}

void Skeleton::SetSkin(const Skin* skin) {
    const Skin* earlier = std::exchange(skin_, skin ? skin : &data_.defaultSkin());
    for (int slot = 0; slot < data_.slots().count(); ++slot) {
        const Attachment*& shown = rest.slots[slot].attachment;
        if (!chosen[slot]) {
            shown = FindAttachment(slot, data_.slots()[slot].shown);
        } else if (shown && shown == earlier->Find(slot, shown->name)) {
            // Only the earlier skin's own piece, compared by address, is swapped here. A piece
            // that code built itself stays, and so does a slot that code blanked with null.
            shown = FindAttachment(slot, shown->name);
        }
        recolored[slot] = {};
    }
    stale = true;
}

const Attachment* Skeleton::FindAttachment(int slot, std::string_view name) const {
    const Attachment* worn = skin_->Find(slot, name);
    return worn ? worn : data_.defaultSkin().Find(slot, name);
}

void Skeleton::SetBonesToSetupPose() {
    rest.bones.clear();
    for (const BoneData& bone : data_.bones()) rest.bones.push_back(bone.setup);
    stale = true;
}

void Skeleton::SetSlotsToSetupPose() {
    rest.slots.clear();
    for (int i = 0; i < data_.slots().count(); ++i) {
        const SlotData& slot = data_.slots()[i];
        rest.slots.push_back({FindAttachment(i, slot.shown), slot.color, slot.order});
        chosen[i].reset();
    }
    stale = true;
}

void Skeleton::SetLayers(std::span<const PoseLayer> layers) {
    layers_.assign(layers.begin(), layers.end());
    stale = true;
}

BonePose& Skeleton::EditRest(int bone) {
    // Set now, not when the caller writes, so the reference should be written at once and not kept
    // across a read of the pose.
    stale = true;
    return rest.bones.at(bone);
}

void Skeleton::SetSlotColor(int slot, Color color) {
    rest.slots.at(slot).color = color;
    stale = true;
}

void Skeleton::SetAttachment(int slot, std::shared_ptr<const Attachment> attachment) {
    rest.slots.at(slot).attachment = attachment.get();
    // The rest pose holds a bare pointer, so ownership is kept here. A null piece still counts as
    // chosen, which keeps the slot blank through a change of skin.
    chosen[slot] = std::move(attachment);
    stale = true;
}

void Skeleton::Pin(int bone, std::optional<Affine> place) {
    pins.at(bone) = place;
    stale = true;
}

void Skeleton::SetPoseHook(std::function<void(Pose&)> hook) {
    poseHook = std::move(hook);
    stale = true;
}

const Pose& Skeleton::pose() {
    Refresh();
    return pose_;
}

const Affine& Skeleton::PlaceOf(int bone) {
    Refresh();
    return places.at(bone);
}

void Skeleton::Refresh() {
    // Cleared first, so a hook that asks for the pose does not start another refresh.
    if (!std::exchange(stale, false)) return;
    pose_ = rest;
    // Neighbouring layers of one track form a group: tracks 0, 0, 1 give a group of two, then one
    // of one. A track's layers must therefore be adjacent.
    for (size_t first = 0, end = 0; first < layers_.size(); first = end) {
        while (end < layers_.size() && layers_[end].track == layers_[first].track) ++end;
        ApplyTrack(std::span(layers_).subspan(first, end - first));
    }
    if (poseHook) poseHook(pose_);
    for (size_t bone = 0; bone < places.size(); ++bone) PlaceBone(bone);
    // Constraints run in the data's order, and each sees what the earlier ones have turned.
    for (int i = 0; i < data_.constraints().count(); ++i) {
        const ConstraintData& constraint = data_.constraints()[i];
        const float mix = pose_.constraintMixes[i];
        if (mix == 0) continue;
        constraint.kind == ConstraintData::Kind::Aim ? Aim(constraint, mix) : Reach(constraint, mix);
    }
}

void Skeleton::ApplyTrack(std::span<const PoseLayer> track) {
    // Later layers start from the pose beneath the track, not from the layer before. If two layers
    // put a bone at x 10 and x 20, and the second has a fade of 0.25, it ends at 12.5.
    if (track.size() > 1) belowTrack = pose_;
    Apply(track.front(), pose_);
    for (const PoseLayer& layer : track.subspan(1)) {
        fadingIn = belowTrack;
        Apply(layer, fadingIn);
        FadeTowards(pose_, fadingIn, layer.fade);
    }
}

void Skeleton::Apply(const PoseLayer& layer, Pose& pose) const {
    if (!layer.animation || layer.weight == 0) return;
    const auto blend = [&]<class T>(T& value, const T& goal) {
        value = Math::LerpUnclamped(value, goal, layer.weight);
    };
    // Additive layers build on the pose so far, others on the rest pose. With a rest of 10
    // degrees, a pose of 50, a key of 20 and a weight of 0.5, an additive layer aims for 70 and
    // gives 60, while a plain one aims for 30 and gives 40.
    const Pose& from = layer.additive ? pose : rest;
    for (const ChannelKeys& timeline : layer.animation->timelines()) {
        const Vec4 key = timeline.Sample(layer.time);
        const int i = timeline.target;
        switch (timeline.channel) {
            case ChannelKeys::Channel::Move: blend(pose.bones[i].position, from.bones[i].position + Vec2(key)); break;
            case ChannelKeys::Channel::Rotate: blend(pose.bones[i].rotation, from.bones[i].rotation + key.x); break;
            case ChannelKeys::Channel::Scale: blend(pose.bones[i].scale, from.bones[i].scale * Vec2(key)); break;
            case ChannelKeys::Channel::Mix: blend(pose.constraintMixes[i], key.x); break;
            case ChannelKeys::Channel::Color:
                blend(pose.slots[i].color, from.slots[i].color * Color{key.x, key.y, key.z, key.w});
                break;
            case ChannelKeys::Channel::Show:
                if (layer.weight >= kSwitchWeight)
                    pose.slots[i].attachment = FindAttachment(i, timeline.NameAt(layer.time));
                break;
            // From a resting order of 2, a key of 3 gives 5.5, between slots at 5 and 6. A key of
            // 0 adds no half.
            case ChannelKeys::Channel::Order:
                // The extra half puts the slot past the last one that it overtakes.
                if (layer.weight >= kSwitchWeight)
                    pose.slots[i].order = rest.slots[i].order + key.x + glm::sign(key.x) / 2;
                break;
        }
    }
}

void Skeleton::PlaceBone(size_t bone) {
    // A pin overrides the parent, but the bone's children still follow its pinned place.
    if (pins[bone]) {
        places[bone] = *pins[bone];
        return;
    }
    const BonePose& local = pose_.bones[bone];
    const Affine inParent = Affine::From(local.position, local.rotation, local.scale);
    const int parent = data_.bones().data()[bone].parent;
    places[bone] = parent < 0 ? inParent : places[parent] * inParent;
}

// Anticlockwise as seen in the skeleton, taking the bone's descendants along.
void Skeleton::Turn(int bone, float degrees) {
    if (degrees == 0) return;
    const int parent = data_.bones()[bone].parent;
    // Inside a mirrored parent a positive rotation looks clockwise, so the sign is swapped.
    pose_.bones[bone].rotation += parent >= 0 && places[parent].mirrors() ? -degrees : degrees;
    turned.assign(places.size(), false);
    for (int i = bone; i < data_.bones().count(); ++i) {
        const int above = data_.bones()[i].parent;
        // One pass finds the descendants, because a parent is marked before its children are
        // reached.
        turned[i] = i == bone || (above >= 0 && turned[above]);
        if (turned[i]) PlaceBone(i);
    }
}

void Skeleton::Aim(const ConstraintData& constraint, float mix) {
    const BoneData& target = data_.bones()[constraint.target];
    // Where the setup pose puts the target within its parent as that stands now, so movement of
    // the parent alone turns nothing.
    const Vec2 atRest = target.parent < 0 ? target.setup.position : places[target.parent].Point(target.setup.position);
    const Vec2 now = places[constraint.target].origin;
    if (now == atRest) return;
    const Vec2 pivot = places[constraint.bone].origin;
    // Turns by as much as the target has swung around the pivot, which keeps the setup's angle
    // between bone and target. A swing from (1, 0) to (0, 1) around the origin at a mix of 0.5
    // turns it 45 degrees.
    Turn(constraint.bone, Math::DeltaAngle(DegreesOf(atRest - pivot), DegreesOf(now - pivot)) * mix);
}

void Skeleton::Reach(const ConstraintData& constraint, float mix) {
    const BoneData& bone = data_.bones()[constraint.bone];
    // The constraint names the lower of two bones. Its parent is the upper one and must exist.
    const Vec2 shoulder = places[bone.parent].origin;
    const Vec2 upper = places[constraint.bone].origin - shoulder;
    const Vec2 lower = places[constraint.bone].Direction(bone.tip);
    const Vec2 goal = places[constraint.target].origin - shoulder;
    const float upperLength = glm::length(upper), lowerLength = glm::length(lower), distance = glm::length(goal);
    // With a length of 0 there is no angle to find, and CornerDegrees would divide by zero.
    if (upperLength * lowerLength * distance == 0) return;

    const float bend = places[bone.parent].mirrors() ? -constraint.bend : constraint.bend;
    const float upperAngle = DegreesOf(goal) - bend * CornerDegrees(upperLength, distance, lowerLength);
    // With both lengths 1, a bend of 1 and a goal at (1, 1), the upper bone points to 0 degrees
    // and the lower one 90 from it. A goal out of reach gives corners of 0 and 180, so the limb
    // straightens towards it.
    const float elbowAngle = bend * (180 - CornerDegrees(upperLength, lowerLength, distance));
    Turn(bone.parent, Math::DeltaAngle(DegreesOf(upper), upperAngle) * mix);
    // The first turn took both bones along, so the angle between them measured before it still
    // holds.
    Turn(constraint.bone, Math::DeltaAngle(DegreesOf(lower) - DegreesOf(upper), elbowAngle) * mix);
}

std::array<Vec2, 4> Skeleton::CornersOf(int slot, const Affine& placement) const {
    const Attachment& attachment = *pose_.slots[slot].attachment;
    // Applied from right to left: picture to bone, bone to skeleton, the skeleton's scale, then
    // the placement. At 100 pixels to a unit, a picture 200 wide spans 2 units.
    const Affine place = placement * Affine::From({}, 0, scale_) * places[data_.slots()[slot].bone] *
                         Affine::From(attachment.offset, attachment.rotation, attachment.scale / data_.pixelsPerUnit());
    const Rect picture = attachment.sprite->bounds();
    const Vec2 low = picture.min(), high = picture.max();
    return {place.Point(low), place.Point({high.x, low.y}), place.Point(high), place.Point({low.x, high.y})};
}

const Sprite* Skeleton::SpriteOf(int slot) {
    const SlotPose& posed = pose_.slots[slot];
    if (!posed.attachment || posed.color.a <= 0) return nullptr;
    const Sprite* sprite = posed.attachment->sprite;
    if (recolored[slot].from != sprite) {
        // What code made itself, such as a weapon, keeps its own colours.
        const bool madeByCode = posed.attachment->name.empty();
        // The worn skin recolours first and the default skin then maps the result. It is kept
        // until the slot's sprite or the skin changes.
        recolored[slot] = {sprite, madeByCode ? sprite : data_.defaultSkin().Recolor(skin_->Recolor(sprite))};
    }
    return recolored[slot].to;
}

Rect Skeleton::Bounds() {
    Refresh();
    // Low starts above high and stays there when no slot shows anything, which the last line turns
    // into an empty Rect.
    Vec2 low(std::numeric_limits<float>::max()), high = -low;
    for (int slot = 0; slot < data_.slots().count(); ++slot) {
        if (!SpriteOf(slot)) continue;
        for (const Vec2& corner : CornersOf(slot, {})) {
            low = glm::min(low, corner);
            high = glm::max(high, corner);
        }
    }
    return low.x <= high.x ? Rect::FromCorners(low, high) : Rect();
}

const std::vector<int>& Skeleton::SlotsInDrawOrder() {
    Refresh();
    // The slot number settles ties, so the result does not depend on the order left by the
    // previous sort.
    std::ranges::sort(drawOrder, {}, [&](int slot) { return std::pair(pose_.slots[slot].order, slot); });
    return drawOrder;
}

void Skeleton::Draw(Batcher& batcher, const Paint& paint, const Affine& placement) {
    for (const int slot : SlotsInDrawOrder()) {
        const Sprite* sprite = SpriteOf(slot);
        if (!sprite) continue;
        const auto [a, b, c, d] = CornersOf(slot, placement);
        // A fresh copy for each slot keeps one slot's tint from carrying over to the next.
        Paint slotPaint = paint;
        slotPaint.color = paint.color * pose_.slots[slot].color;
        batcher.DrawQuad(sprite, {Vertex{{a, 0}, {0, 0}}, {{b, 0}, {1, 0}}, {{c, 0}, {1, 1}}, {{d, 0}, {0, 1}}},
                         slotPaint);
    }
}
