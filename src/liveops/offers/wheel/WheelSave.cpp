#include "liveops/offers/wheel/WheelSave.h"

#include "liveops/offers/wheel/WheelModel.h"

namespace Gravewild::Wheel {

void WheelSave::OnWheelSpinned(int slotAwarded) {
    ++_noSpins;
    // The content may have lost that position while the wheel turned.
    if (slotSaves.HasIndex(slotAwarded)) ++slotSaves[slotAwarded].awardedCount;
}

void WheelSave::FitToPositions(int slotCount) {
    if (slotSaves.count() == slotCount) return;
    slotSaves.clear();
    for (int position = 0; position < slotCount; ++position) slotSaves.push_back({.id = position});
}

void WheelSave::DebugResetSave(const WheelModel& model) {
    _noSpins = 0;
    SetInstanceId(model.activeInstanceId());
    freeSpins = {};
    adSpins.used = 0;
}

}  // namespace Gravewild::Wheel
