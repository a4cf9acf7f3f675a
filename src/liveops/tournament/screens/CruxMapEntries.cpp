/*
 * Handles the tournament's entry points on the map: the icon that asks for the hub, and the popups
 * for a contest that is still to come or locked behind a mission. Both popups set their own button
 * action, run the shared Initialize, then add their own part: a countdown that rewrites the button
 * each second, or a background. The locked one looks up the lock mission each time it needs it and
 * copes with there being none.
 */
#include "liveops/tournament/screens/CruxMapEntries.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "liveops/tournament/CruxManager.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(CruxSideIcon)
REGISTER_ACTIONS(CruxSideIcon, OnCruxIconPressed)
REGISTER_COMPONENT(BigPopup_CruxPending)
REGISTER_COMPONENT(BigPopup_CruxLocked)
REGISTER_COMPONENT(CRUX)
REGISTER_COMPONENT(CRUXPopup)

namespace {

const Mission* TournamentLock() {
    return MissionManager::instance()->GetLockMission(CruxManager::FakeCruxMissionId);
}

}  // namespace

void PopupReferences::ShowCruxPendingPopup() {
    Open<BigPopup_CruxPending>(bigPopupPendingCrux);
}

void PopupReferences::ShowCruxLockedPopup() {
    Open<BigPopup_CruxLocked>(bigPopupLockedCrux);
}

void PopupReferences::ShowCRUXPopup() {
    Open<CRUXPopup>(cruxPopup);
}

void CruxSideIcon::OnCruxIconPressed() {
    GlobalCallbacks::OnShowCruxMenu.NotifyAction();
}

std::string BigPopup_Crux::headerTitleText() {
    return Locale::GetString("String_Crux_Crux_Contest");
}

std::string BigPopup_Crux::description() {
    return Locale::GetString("String_CRUXDesc");
}

void BigPopup_CruxPending::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    goToButtonRef->SetActionCallback({this, &BasePopup::DisableObject});
    BigPopup_Crux::Initialize(i_activeCanvas, std::move(i_dismissAction));
    StartRoutine(CountDown());
}

std::string BigPopup_CruxPending::goToButtonText() {
    // remainingTime is empty until CountDown first sets it.
    return Locale::GetString("String_Starts_In", remainingTime, "");
}

Routine BigPopup_CruxPending::CountDown() {
    // The tournament is looked up anew each second, so a schedule that changes or vanishes is
    // followed, and the old pointer is not used after the wait. Both ways out of the loop close
    // the popup.
    while (const GvOnline::Tournament* next = CruxManager::instance()->ScheduledTournament()) {
        const double seconds = (next->start_time - TimerUtility::CurrentTime()).totalSeconds();
        if (seconds <= 0) break;
        // Whole seconds are shown: 90.7 left reads as 90. With 0.4 left it shows zero and closes a
        // tick later.
        remainingTime = TimerUtility::FormatSeconds(Math::TruncateToLong(seconds), true);
        goToButtonRef->SetButtonText(goToButtonText());
        co_await Seconds(1);
    }
    DisableObject();
}

void BigPopup_CruxLocked::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    goToButtonRef->SetActionCallback({this, &BigPopup_CruxLocked::GoToLockMission});
    BigPopup_Crux::Initialize(i_activeCanvas, std::move(i_dismissAction));
    bgImageRef->SetSprite(SpriteManager::instance()->GetBigPopupBgSprite(bgName()));
}

std::string BigPopup_CruxLocked::goToButtonText() {
    const Mission* lock = TournamentLock();
    // With no lock mission found, the base class's wording is used.
    return lock ? Locale::GetString("String_Finish", lock->LocalizedLocation()) : BigPopup_Crux::goToButtonText();
}

void BigPopup_CruxLocked::GoToLockMission() {
    DisableObject();
    // If there is no lock mission, the press just closes the popup and the map stays where it was.
    if (const Mission* lock = TournamentLock())
        MapManager::instance()->locationScript->FocusMission(*lock, true, false);
}
