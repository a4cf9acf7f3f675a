#include "battle/taps/WantedZombiesManager.h"

#include "battle/taps/WantedZombiePopup.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/ui/Canvas.h"
#include "missions/model/MissionManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(WantedZombiesManager)

const WantedZombieData* WantedZombiesManager::RowOf(std::string_view missionID) const {
    const auto row = std::ranges::find(zombieData, missionID, &WantedZombieData::missionID);
    return row == zombieData.end() ? nullptr : &*row;
}

void WantedZombiesManager::ShowWantedPopup() {
    const Mission* mission = MissionManager::CurrentMission();
    const WantedZombieData* row = mission ? RowOf(mission->missionId()) : nullptr;
    if (!row) throw GameError("the current mission has no wanted poster");

    closedPopup = false;
    PopupReferences& popups = *PopupReferences::instance();
    if (zombiePopup) {
        zombiePopup->DisableObject();
    } else {
        zombiePopup = popups.Create<WantedZombiePopup>(popupTemplate);
    }
    zombiePopup->gameObject().SetActive(true);
    zombiePopup->gameObject().SetAsLastSibling();
    zombiePopup->SetData(*row);
    zombiePopup->Initialize(popups.popUpcanvas(), {this, &WantedZombiesManager::Dismiss});
    SoundManager::instance()->PlaySoundEffect("wanted_poster");
}

void WantedZombiesManager::Dismiss() {
    closedPopup = true;
    zombiePopup->DisableObject();
}
