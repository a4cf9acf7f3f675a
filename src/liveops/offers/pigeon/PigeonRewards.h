#pragma once

#include <memory>

#include "engine/base/Math.h"

class Mission;
class Reward;
struct PigeonDailyShinesSave;

// What a pigeon's box holds in a mission. The pickups hop out of `box`.
namespace PigeonRewards {

void PayGold(const Mission& mission, Vec3 box);
// The currency of each scheduled pigeon; shinies only while today's are below the cap.
void PayCargo(const Mission& mission, PigeonDailyShinesSave& today, Vec3 box);
bool IsCapReached(const PigeonDailyShinesSave& today);
// What to offer for a video, from the table's tier for the player's progress and from the scheduled pigeons. May be
// null.
std::shared_ptr<Reward> DrawAdReward(const Mission& mission);

}  // namespace PigeonRewards
