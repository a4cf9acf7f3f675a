#pragma once

#include <string_view>

class AnimatedSkeleton;
class SkeletonData;

namespace SpineUtilities {

// These also put the bones back in their setup pose.
void ClearTracksAndResetSkeleton(AnimatedSkeleton& skeleton);
void ClearTrackAndResetSkeleton(AnimatedSkeleton& skeleton, int trackIndex);

}  // namespace SpineUtilities

namespace SpineGVExtensions {

// Shows that puppet in that skin with the animation looping, unless the view already shows the two. A random start
// keeps neighbours out of step.
void SetSpineDataSkinAnim(AnimatedSkeleton& view, const SkeletonData& data, std::string_view skin,
                          std::string_view animation, bool randomStart);

}  // namespace SpineGVExtensions
