#include "liveops/offers/interstitials/InterstitialModel.h"

#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "online/content/ContentRecords.h"
#include "online/session/OnlineManager.h"
#include "ui/sprites/SpriteManager.h"

InterstitialModel::InterstitialModel(const GvOnline::Interstitial& record)
    : Title(record.title.GetString()),
      Description(record.description.GetString()),
      EventName(record.event_name.GetString()),
      TextCTA(record.text_cta.GetString()),
      TextItem1(record.text_item1.GetString()),
      TextItem2(record.text_item2.GetString()),
      TextItem3(record.text_item3.GetString()),
      NumberOfShows(record.nb_shows),
      ConditionMission(record.min_condition_mission),
      Target(record.target),
      UIPriority(record.ui_priority),
      popupServerSprite(record.popup) {
    Id = record.id;
}

bool InterstitialModel::CheckIfCanSeeInterstitital() const {
    const Mission* condition = MissionManager::FindMission(ConditionMission);
    return contentSave && ResetMoment::HasPassed(contentSave->_refreshDate) &&
           contentSave->numberOfShows < NumberOfShows && PopupSprite() && condition && !condition->locked();
}

void InterstitialModel::InterstitialWasSeen() {
    if (!contentSave || !OnlineManager::exists() || !OnlineManager::instance()->IsCurrentTimeValid()) return;
    contentSave->_lastTimeWasSeen = TimerUtility::CurrentTs();
    contentSave->_refreshDate = ResetMoment::Next();
    ++contentSave->numberOfShows;
}

Routine InterstitialModel::PreloadAndCacheResources() {
    while (!SpriteManager::exists()) co_await NextFrame();
    if (!PopupSprite())
        popupServerSprite.GetSprite([loaded = loadedSprite](const Sprite* sprite) { *loaded = sprite; });
}
