#include "missions/map/plates/OfferPlates.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "telemetry/ads/AdsManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(OfferwallPlate)
REGISTER_ACTIONS(OfferwallPlate, OnOfferwallClick)
REGISTER_COMPONENT(WheelPlate)
REGISTER_ACTIONS(WheelPlate, Click)

namespace {

constexpr float kOfferFarScale = 0.6f;

}  // namespace

void OfferPlate::SetZoomLevel(float zoomNormalized) {
    ScaleForZoom(*icon, zoomNormalized, kOfferFarScale);
}

void OfferwallPlate::OnOfferwallClick() {
    AdsManager::instance()->ShowOfferWall();
}

void WheelPlate::Click() {
    if (WheelController::exists() && WheelController::instance()->IsWheelMenuValid())
        return WheelController::instance()->ShowContent();
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_error"),
                                               Locale::GetString("String_error_event_no_content"));
}
