#include "liveops/offers/zeppelin/screens/BigPopup_AdLocked.h"

#include "core/locale/Locale.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(BigPopup_AdLocked)

namespace {

const Mission& ZeppelinUnlockMission() {
    return *MissionManager::instance()->missions.At(MissionId::Raleigh);
}

}  // namespace

void BigPopup_AdLocked::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BigPopup_Base::Initialize(i_activeCanvas, std::move(i_dismissAction));
    goToButtonRef->SetActionCallback({this, &BigPopup_AdLocked::GoToUnlockMission});
}

std::string BigPopup_AdLocked::headerTitleText() {
    return Locale::GetString("String_Zeppelin");
}

std::string BigPopup_AdLocked::description() {
    return Locale::GetString("String_Goal_Done_Zeppelin");
}

std::string BigPopup_AdLocked::goToButtonText() {
    return Locale::GetString("String_Finish", ZeppelinUnlockMission().LocalizedLocation());
}

void BigPopup_AdLocked::GoToUnlockMission() {
    DisableObject();
    MapManager::instance()->locationScript->FocusMission(ZeppelinUnlockMission(), true, false);
}
