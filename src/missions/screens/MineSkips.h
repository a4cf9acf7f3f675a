#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

class MiningMission;

// The two ways to shorten an expedition: sugarloaves end it, and a video takes an hour off. The offers tell the player
// why when they are refused.
namespace MineSkips {

inline constexpr int kHoursPerVideo = 1;

int64_t Price(const MiningMission& mine, int multiplier = 1);
// True when it was paid for.
bool OfferFinishNow(MiningMission& mine, int multiplier = 1);

// Until the next video. Nothing when one is allowed, and then the mine forgets the last.
std::optional<TimeSpan> UpdateVideoCooldown(MiningMission& mine);
// The skip is granted even if the screen, which `onSkipped` tells, has gone by then.
void OfferVideo(const std::shared_ptr<MiningMission>& mine, Callback onSkipped);

// For any other wait that is sold in the same way.
bool CanAfford(int64_t sugarloaves);
void OfferVideo(bool isTooSoon, const std::string& placement, const std::string& placementWithoutVideo,
                Callback onReward);

// "25:00:00".
std::string ClockText(TimeSpan time);

}  // namespace MineSkips
