#include "missions/map/plates/AdLocationPlate.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(AdLocationPlate)
REGISTER_ACTIONS(AdLocationPlate, OnAdLocationClick)

namespace {

constexpr float kZeppelinFarScale = 0.65f;

}  // namespace

void AdLocationPlate::SetZoomLevel(float zoomNormalized) {
    ScaleForZoom(*icon, zoomNormalized, kZeppelinFarScale);
}

void AdLocationPlate::OnAdLocationClick() {
    OfflineProgressionManager::instance()->ShowZeppelinPopup();
}

void AdLocationPlate::OnUpdate() {
    if (!MissionManager::instance()->IsMissionFinished(MissionId::Raleigh)) {
        if (!grayScale) SetGrayscale();
        return;
    }
    if (grayScale) SetColored();
    const int second = TimerUtility::CurrentTime().second();
    if (std::exchange(cachedSeconds, second) != second) UpdateContent();
}

void AdLocationPlate::SetGrayscale() {
    grayScale = true;
    iconNormal->SetGreyscale(true);
    ShowContent("String_locked", false, false);
}

void AdLocationPlate::SetColored() {
    grayScale = false;
    iconNormal->SetGreyscale(false);
    UpdateContent();
}

void AdLocationPlate::UpdateContent() {
    const Ref<OfflineProgressionManager> zeppelin = OfflineProgressionManager::instance();
    if (zeppelin->speedupStatus == ZeppelinSpeedupStatus::SpeedupActive) {
        ShowContent("String_speed_up_active", true, true);
        MetagameTMPExtensions::SetTimeShort(*timerText, zeppelin->RemainingTimespan(), true);
        return;
    }
    if (zeppelin->speedupStatus != ZeppelinSpeedupStatus::NoSpeedup) return;
    const ZeppelinAdStatus ads = zeppelin->GetAdStatus();
    if (ads == ZeppelinAdStatus::NoFill) {
        ShowContent("String_no_ads", false, false);
    } else if (ads == ZeppelinAdStatus::CanWatchAd) {
        ShowContent("String_speed_up_now", false, true);
        timerText->SetText(Locale::GetString("String_watch_ad_short"));
    }
}

void AdLocationPlate::ShowContent(std::string_view titleKey, bool isSpeeding, bool hasTimer) {
    title->SetText(Locale::GetString(titleKey));
    Show(*iconSpeedupActive, isSpeeding);
    Show(*iconNormal, !isSpeeding);
    Show(*iconNoAds, false);
    timerParent->SetActive(hasTimer);
    Show(*timerActive, isSpeeding);
    Show(*timerInactive, !isSpeeding);
}
