/*
 * Advances the running skeletons once a frame from one shared list, and keeps a skeleton in step
 * with the state that animates it. The skeleton is built on first use: skeleton() and state() go
 * through Prepare, which puts on the starting skin and animation. Time flows from AdvanceSkeletons
 * into the state, which hands layers back to the skeleton. SetData replaces the skeleton object,
 * so a reference to it must not be kept across that call.
 */
#include "engine/skeleton/AnimatedSkeleton.h"

namespace {

// In the order in which they started. One that stops leaves a null, since handlers stop skeletons in mid-walk.
std::vector<AnimatedSkeleton*>& RunningSkeletons() {
    // Allocated and not destroyed, so a skeleton that dies late during exit can still take itself
    // off the list.
    static auto& skeletons = *new std::vector<AnimatedSkeleton*>;
    return skeletons;
}

}  // namespace

void AdvanceSkeletons() {
    auto& skeletons = RunningSkeletons();
    std::erase(skeletons, nullptr);
    // The count is fixed beforehand, so a skeleton started by a handler waits for the next frame.
    // An index stays good when push_back moves the storage.
    for (size_t i = 0, count = skeletons.size(); i < count; ++i) {
        AnimatedSkeleton* skeleton = skeletons[i];
        if (!skeleton) continue;
        skeleton->host_.Guard(
            [&] { skeleton->Advance(skeleton->unscaledTime_ ? Time::unscaledDelta() : Time::delta()); });
    }
}
FRAME_SYSTEM(Animation, 20, AdvanceSkeletons)

void AnimatedSkeleton::StartRunning() {
    if (!std::exchange(running, true)) RunningSkeletons().push_back(this);
    Prepare();
}

void AnimatedSkeleton::StopRunning() {
    // While the flag is set the list holds this pointer, so the search finds it.
    if (std::exchange(running, false)) *std::ranges::find(RunningSkeletons(), this) = nullptr;
}

void AnimatedSkeleton::Prepare() {
    // The flag goes up before the work, because SetSkin calls skeleton(), which enters Prepare
    // again.
    if (std::exchange(prepared, true) || !data_) return;
    Rebuild(nullptr);
    SetSkin(skin_);
    if (animation_.empty()) return;
    state_.SetAnimation(0, animation_, loop_);
    skeleton_->SetLayers(state_.Layers());
}

void AnimatedSkeleton::SetData(const SkeletonData* data, std::string_view skin) {
    // Looked up first, so that an unknown name throws while the old data is still in place.
    const Skin* worn = data && !skin.empty() ? data->GetSkin(skin) : nullptr;
    // Keeps a later Prepare from putting the starting skin and animation over the new data.
    prepared = true;
    data_ = data;
    skin_ = skin;
    animation_.clear();
    Rebuild(worn);
}

void AnimatedSkeleton::Rebuild(const Skin* skin) {
    // A scale set earlier carries over; flipX_ counts only when there is no skeleton to take it
    // from.
    const Vec2 scale = skeleton_ ? skeleton_->scale() : Vec2(flipX_ ? -1 : 1, 1);
    state_.SetData(data_);
    skeleton_.reset();
    if (!data_) return;
    skeleton_ = std::make_unique<Skeleton>(*data_);
    skeleton_->SetScale(scale);
    skeleton_->SetSkin(skin);
    skeleton_->SetPoseHook([this](Pose& pose) {
        onPose(pose);
        onPoseMade(pose);
    });
}

void AnimatedSkeleton::SetSkin(std::string_view name) {
    SetSkin(name.empty() ? nullptr : skeleton().data().GetSkin(name));
}

void AnimatedSkeleton::SetSkin(const Skin* skin) {
    skeleton().SetSkin(skin);
    skin_ = skeleton_->skin().name();
}

Skeleton& AnimatedSkeleton::skeleton() {
    Prepare();
    if (!skeleton_) throw GameError(host_.Describe() + " has no skeleton data");
    return *skeleton_;
}

AnimationState& AnimatedSkeleton::state() {
    Prepare();
    return state_;
}

void AnimatedSkeleton::Advance(float seconds) {
    state().Update(seconds, [this](std::span<const PoseLayer> layers) {
        // A handler may have called SetData with null before the layers are shown a second time.
        if (skeleton_) skeleton_->SetLayers(layers);
    });
    // A handler has to run as often in a frame that is not drawn as in one that is.
    if (skeleton_ && !onPose.empty()) skeleton_->pose();
}

BoneRef AnimatedSkeleton::FindBone(std::string_view name) {
    const int index = data_ ? data_->FindBone(name) : -1;
    return index < 0 ? BoneRef() : BoneRef(*this, index);
}

BoneRef AnimatedSkeleton::GetBone(std::string_view name) {
    return {*this, skeleton().data().GetBone(name)};
}

SlotRef AnimatedSkeleton::FindSlot(std::string_view name) {
    const int index = data_ ? data_->FindSlot(name) : -1;
    return index < 0 ? SlotRef() : SlotRef(*this, index);
}

SlotRef AnimatedSkeleton::GetSlot(std::string_view name) {
    return {*this, skeleton().data().GetSlot(name)};
}

void AnimatedSkeleton::SetToSetupPose() {
    SetBonesToSetupPose();
    SetSlotsToSetupPose();
}

void AnimatedSkeleton::SetBonesToSetupPose() {
    skeleton().SetBonesToSetupPose();
    // The layers are handed over again so that what plays shows over the setup pose.
    skeleton_->SetLayers(state_.Layers());
}

void AnimatedSkeleton::SetSlotsToSetupPose() {
    skeleton().SetSlotsToSetupPose();
}

void AnimatedSkeleton::SetFlipX(bool flipped) {
    // The absolute value makes this repeatable: an x of -2 stays -2 when flipped and becomes 2
    // when not.
    SetScale({std::abs(scale().x) * (flipped ? -1 : 1), scale().y});
}
