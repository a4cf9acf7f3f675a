#include "missions/screens/BigPopup_MineDetails.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "liveops/towers/TowersManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/screens/MissionActions.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(BigPopup_MineDetails)

Ref<BigPopup_MineDetails> PopupReferences::ShowMineDetailsPopup(std::shared_ptr<MiningMission> mission) {
    const auto popup = Open<BigPopup_MineDetails>(bigPopupMineDetails);
    popup->ShowPopup(std::move(mission));
    return popup;
}

void BigPopup_MineDetails::ShowPopup(std::shared_ptr<MiningMission> mine) {
    GenericMineDetails::ShowPopup(std::move(mine));
    const bool isBarrier = mission->IsInTower();
    locationImage->SetSprite(SpriteManager::instance()->GetGeneralItemSprite(isBarrier ? "Barrier" : "miningIcon"));
    popupTitle->SetText(Locale::GetString(isBarrier ? "String_blockade" : "String_supply_run"));
    missionTitle->SetText(Locale::GetString(isBarrier ? "String_blockade" : mission->missionId));
}

void BigPopup_MineDetails::ShowNew() {
    GenericMineDetails::ShowNew();
    const auto offer = [&](const std::string& text, Callback action) {
        actionButton->SetButtonText(text);
        actionButton->SetActionCallback(std::move(action));
    };
    if (mission->IsInTower() &&
        TowersManager::instance()->GetTowerManager(mission->gameMode())->IsMissionRestricted(mission->missionId)) {
        return offer(Locale::GetString("String_Finish_previous_node"), {});
    }
    if (mission->gameMode() == GameMode::Story && mission->locked && !mission->missionLocked.empty()) {
        return offer(MissionActions::CompleteFirstText(*mission), {});
    }
    offer(Locale::GetString("String_select_team"), {this, &BigPopup_MineDetails::StartMission});
}

void BigPopup_MineDetails::AdCallback() {
    GenericMineDetails::AdCallback();
    if (mission->IsInTower()) GlobalCallbacks::OnGraphUpdateNodes.NotifyAction();
}

void BigPopup_MineDetails::ClaimRewards() {
    if (!MissionActions::RequireServerTime()) return;
    MiningManager::instance()->FinishMission(mission->missionId);
    DisableObject();
}
