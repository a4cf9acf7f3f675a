#pragma once

#include "liveops/offers/wheel/WheelModel.h"
#include "online/content/ContentRecords.h"
#include "online/content/ScheduleContentAbstractManager.h"

namespace Gravewild::Wheel {

// The prize wheels that the server has scheduled, and their saves.
class WheelManager : public ScheduleContentAbstractManager<WheelManager, GvOnline::Wheel, WheelModel, WheelSave> {
public:
    bool HasValidWheelContent() const { return HasValidContent() == ContentStatus::eValidContent; }
    const Models& GetActiveWheels() const { return GetActiveModels(); }
    // The one that the player sees: the first that is active, or null.
    std::shared_ptr<WheelModel> CurrentWheel() const;
    std::shared_ptr<WheelSave> GetWheelSave(std::string_view wheelId) const { return GetContentSave(wheelId); }

    void OnWheelSpinned(std::string_view wheelId, int slotIdx);
    // For developers.
    void CheatResetSaves();

private:
    ScheduleType scheduleType() const override { return ScheduleType::Wheel; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::Wheels; }
    ContentSaveMaps* diskSaves() const override;
    std::shared_ptr<WheelModel> CreateContentModel(const GvOnline::Wheel& record) override;
};

}  // namespace Gravewild::Wheel
