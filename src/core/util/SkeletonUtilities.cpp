/*
 * Resets the pose of skeletons, and switches a view to another puppet and skin.
 */
#include "core/util/SkeletonUtilities.h"

#include "engine/base/Random.h"
#include "engine/skeleton/AnimatedSkeleton.h"

void SpineUtilities::ClearTracksAndResetSkeleton(AnimatedSkeleton& skeleton) {
    skeleton.state().ClearTracks();
    skeleton.SetBonesToSetupPose();
}

void SpineUtilities::ClearTrackAndResetSkeleton(AnimatedSkeleton& skeleton, int trackIndex) {
    skeleton.state().ClearTrack(trackIndex);
    skeleton.SetBonesToSetupPose();
}

void SpineGVExtensions::SetSpineDataSkinAnim(AnimatedSkeleton& view, const SkeletonData& data, std::string_view skin,
                                             std::string_view animation, bool randomStart) {
    constexpr float kLatestStartSeconds = 2;
    // Data and skin are compared by address, with an empty name meaning the default skin. The
    // animation isn't compared, so asking for a different one on the same puppet and skin changes
    // nothing.
    if (view.data() == &data && &view.skin() == (skin.empty() ? &data.defaultSkin() : data.GetSkin(skin))) return;
    view.SetData(&data, skin);
    const TrackRef entry = view.state().SetAnimation(0, animation, true);
    if (randomStart) entry->SetTime(Random::Range(0.f, kLatestStartSeconds));
    // A step of no time, after the start time is set, so the view takes up that pose without
    // moving on.
    view.Advance(0);
}
