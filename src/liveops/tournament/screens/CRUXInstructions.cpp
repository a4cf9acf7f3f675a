/*
 * Lays out the introduction to the tournament and leads on to the choice of a league.
 */
#include "liveops/tournament/screens/CRUXInstructions.h"

#include "engine/ui/layout/Layout.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/CRUXSelectLeagueMenu.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(CRUXInstructions)

void CRUXInstructions::Setup() {
    // Rebuilds each text block at once instead of leaving it to a later layout pass.
    for (GameObject* block : textLayouts) Layout::RebuildNow(*block);
    okButton->SetActionCallback({this, &CRUXInstructions::OnOkButton});
}

void CRUXInstructions::OnOkButton() {
    CRUXMenu& hub = *CRUXMenu::instance();
    const std::optional<DateTime> end = hub.RequireEndTime();
    // RequireEndTime has already informed the player and closed the hub.
    if (!end) return;
    hub.selectLeagueMenu->ShowFromRight(this, true, AnimationTypes::RectTransform);
    hub.selectLeagueMenu->SetMenuData(CruxManager::instance()->GetActiveTournamentRewards(), *end);
}
