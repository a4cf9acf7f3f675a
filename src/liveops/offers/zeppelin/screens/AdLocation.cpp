#include "liveops/offers/zeppelin/screens/AdLocation.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "liveops/offers/zeppelin/ZeppelinTime.h"
#include "missions/map/MapManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(AdLocation)
REGISTER_ACTIONS(AdLocation, OnActionButton, OnBackPressed)

namespace {
// The panel does not count them.
constexpr char kVideosOfTheDay[] = "5/2";
}  // namespace

void AdLocation::OnCreate() {
    if (instance) return Destroy(gameObject());
    instance = this;
    content->SetActive(false);
}

void AdLocation::OnUpdate() {
    if (content->activeSelf() && TimerUtility::CurrentTime().second() != cachedSeconds) Fill();
}

void AdLocation::ShowContent() {
    EventListeners::instance()->RegisterBackButtonListener({this, &AdLocation::OnBackPressed});
    Fill();
    content->SetActive(true);
}

void AdLocation::HideContent() {
    content->SetActive(false);
    MapManager::instance()->EnableControls();
    EventListeners::instance()->RemoveBackButtonListener({this, &AdLocation::OnBackPressed});
}

void AdLocation::OnBackPressed() {
    const FTUE_Step* step = FTUEManager::instance()->ftueProgess().Find(FtueType::HeroSummonTutorial);
    if (!step || *step != FTUE_Step::startMission) HideContent();
}

void AdLocation::Fill() {
    cachedSeconds = TimerUtility::CurrentTime().second();
    if (OfflineProgressionManager::instance()->speedupStatus == ZeppelinSpeedupStatus::None) return;
    const bool flying = IsZeppelinFlying();
    iconSpeedupActive->SetActive(flying);
    iconNormal->SetActive(!flying);
    iconNoAds->SetActive(false);
    title->SetText(Locale::GetString(flying ? "String_speed_up_active" : "String_watch_ad"));
    description->SetText(Locale::GetString(flying ? "String_speed_up_active_desc" : "String_watch_ad_desc"));
    speedupStatus->SetText(flying ? ZeppelinTimeLeftText()
                                  : Locale::GetString("String_ads_available_today", kVideosOfTheDay));
    actionButtonLabel->SetText(Utf8::ToUpper(Locale::GetString(flying ? "String_ok" : "String_speed_up_now")));
}
