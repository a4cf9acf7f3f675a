#include "liveops/offers/zeppelin/screens/ZeppelinSideIcon.h"

#include "engine/text/Label.h"
#include "liveops/offers/zeppelin/ZeppelinTime.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(ZeppelinSideIcon)
REGISTER_ACTIONS(ZeppelinSideIcon, OnZeppelinSideIconPressed)

namespace {
constexpr double kLowOnFuelSeconds = 3600;
}

void ZeppelinSideIcon::OnZeppelinSideIconPressed() {
    OfflineProgressionManager::instance()->ShowZeppelinPopup();
}

void ZeppelinSideIcon::OnUpdate() {
    if (!OfflineProgressionManager::exists()) return;
    const bool flying = IsZeppelinFlying();
    remainingTimeTextRef->gameObject().SetActive(flying);
    if (flying) remainingTimeTextRef->SetText(ZeppelinTimeLeftText());
    somethingToClaimRef->ShowSomethingToClaimExlamaitionFormat(
        flying ? OfflineProgressionManager::RemainingSeconds() <= kLowOnFuelSeconds
               : OfflineProgressionManager::instance()->speedupStatus == ZeppelinSpeedupStatus::NoSpeedup);
}
