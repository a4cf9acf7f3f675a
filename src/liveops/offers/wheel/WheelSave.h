#pragma once

#include "liveops/offers/ResetMoment.h"
#include "state/save/ContentSave.h"

namespace Gravewild::Wheel {

class WheelModel;

// How often one position has been won.
struct SlotSave {
    FIELDS(id, awardedCount)

    int id = 0;
    int awardedCount = 0;
};

// The spins of one kind that a day allows.
struct DailyAllowance {
    int used = 0;
    int64_t refreshTs = ResetMoment::kNever;
};

// What the player has done with one run of one wheel.
class WheelSave : public StoredContentSave<WheelSave> {
public:
    int noSpins() const { return _noSpins; }
    int GetSlotAwardedCount(int slotId) const {
        return slotSaves.HasIndex(slotId) ? slotSaves[slotId].awardedCount : 0;
    }
    void OnWheelSpinned(int slotAwarded);
    // With another number of positions, all their wins start from 0.
    void FitToPositions(int slotCount);
    void DebugResetSave(const WheelModel& model);

    FIELDS(_noSpins, Keyed("_instanceId", iId), Keyed("freeSpinsUsed", freeSpins.used),
           Keyed("_freeRefreshTs", freeSpins.refreshTs), Keyed("adSpinsUsed", adSpins.used),
           Keyed("_adRefreshTs", adSpins.refreshTs), slotSaves)

    DailyAllowance freeSpins, adSpins;

private:
    int _noSpins = 0;
    List<SlotSave> slotSaves;
};

}  // namespace Gravewild::Wheel
