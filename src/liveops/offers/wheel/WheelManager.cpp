#include "liveops/offers/wheel/WheelManager.h"

#include "state/startup/GameLoadingManager.h"

namespace Gravewild::Wheel {

REGISTER_COMPONENT(WheelManager)

std::shared_ptr<WheelModel> WheelManager::CurrentWheel() const {
    return GetActiveWheels().empty() ? nullptr : GetActiveWheels().begin()->second;
}

void WheelManager::OnWheelSpinned(std::string_view wheelId, int slotIdx) {
    if (const auto save = GetWheelSave(wheelId)) save->OnWheelSpinned(slotIdx);
}

void WheelManager::CheatResetSaves() {
    for (const auto& [id, wheel] : GetActiveWheels()) wheel->contentSave->DebugResetSave(*wheel);
}

ContentSaveMaps* WheelManager::diskSaves() const {
    return &GameLoadingManager::instance()->wheelDiskSaves;
}

std::shared_ptr<WheelModel> WheelManager::CreateContentModel(const GvOnline::Wheel& record) {
    return std::make_shared<WheelModel>(record);
}

}  // namespace Gravewild::Wheel
