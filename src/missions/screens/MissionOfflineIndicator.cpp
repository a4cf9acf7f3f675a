#include "missions/screens/MissionOfflineIndicator.h"

#include "engine/ui/Image.h"

REGISTER_COMPONENT(MissionOfflineIndicator)

void MissionOfflineIndicator::SetAdvance() {
    offlineIndicator->SetSprite(offlineAdvanceSprite);
}

void MissionOfflineIndicator::SetBlocked() {
    offlineIndicator->SetSprite(offlineBlockedSprite);
}

void MissionOfflineIndicator::SetSpeedup() {
    offlineIndicator->SetSprite(offlineSpeedupSprite);
}
