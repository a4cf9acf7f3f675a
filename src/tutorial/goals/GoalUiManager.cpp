/*
 * Announces goals that have been reached and shows the goal ahead when asked.
 * CheckForGoalCompletion starts one routine that takes completed goals one by one: it waits for a
 * clear map, opens a popup, waits for it to close and then marks the goal obsolete. The popup's
 * button runs the action named in the goal's row, which travels on the map or opens a menu.
 * ShowCurrentGoal uses the same popup template, but its button leads to the next unfinished
 * mission on the goal's road.
 */
#include "tutorial/goals/GoalUiManager.h"

#include "core/tables/TutorialTables.h"
#include "engine/ui/Canvas.h"
#include "home/BottomContentMenu.h"
#include "liveops/events/screens/ShowEventsMenu.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "rewards/summons/SummonMenu.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/goals/GoalManager.h"
#include "tutorial/goals/GoalPopup.h"
#include "tutorial/hints/TutorialHints.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(GoalUiManager)
REGISTER_ACTIONS(GoalUiManager, ShowCurrentGoal)

namespace {

// Leaves the player alone on arrival: the map's quiet time restarts at -10 seconds and has to
// climb to 4, so TutorialHints offers nothing there for at least 14 seconds.
void TravelTo(std::string_view place) {
    MapManager& map = *MapManager::instance();
    map.MoveToPositionAnimated(map.locationScript->GetLocation(place).coordinates);
    TutorialHints::instance()->LeaveTimeToExplore();
}

void ShowDailyMissions() {
    // Whichever is open today, or else where the first of them will be.
    const Mission* shown = Locations::FirstMissionOf(GameMode::Event);
    // The loop doesn't stop at a match, so with several open event missions the last one in the
    // map wins. If there is no event mission at all, nothing moves.
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->IsEvent() && mission->visible() && !mission->locked()) shown = mission.get();
    }
    if (shown) TravelTo(shown->location());
}

void ShowHardMode() {
    TravelTo("Burlington");
    TutorialStateMachine::Instance().TriggerCondition(TutorialCondition::HardMode_Start_Condition);
}

void ShowEvents() {
    if (const Ref<ShowEventsMenu> button = ShowEventsMenu::EventsButton()) button->OnShowButtonPressed();
}

// The id is looked up without a test beforehand, so each unlock action used in the goals' table
// needs an entry here.
void RunUnlockAction(std::string_view actionId) {
    static const OrderedMap<std::string, void (*)()> kActions{
        {"UnlockMine", [] { TravelTo("Oneonta"); }},
        {"UnlockBigSummon", [] { SummonMenu::instance()->ShowContent(); }},
        {"UnlockPass", ShowEvents},
        {"UnlockDailyMissions", ShowDailyMissions},
        {"UnlockCrux", [] { MapManager::instance()->FocusOnCruxMission(); }},
        {"UnlockZeppelin", [] { TravelTo("Speed Up1"); }},
        {"UnlockTower", [] { TravelTo("Indianapolis"); }},
        {"UnlockHardMode", ShowHardMode},
        {"UnlockNuggets", [] { TravelTo("Midland"); }},
        {"UnlockSpire", [] { TravelTo("Memphis"); }},
        {"UnlockWarehouse", [] { TravelTo("Marquette"); }},
        {"UnlockGulch", [] { TravelTo("Deadwood"); }},
        {"UnlockVault", [] { TravelTo("Tonopah"); }},
        {"MeetRecruit", [] { BottomContentMenu::instance()->ShowHeroes(); }},
        {"ReturnToMaine", [] { TravelTo("Augusta"); }}};
    kActions.At(actionId)();
}

void TravelToward(const GoalModel& goal) {
    const List<const Mission*> road = goal.Road();
    // With the first two missions of the road finished, this finds the third. A road that is
    // finished to its end leaves the map where it is.
    const auto next = std::ranges::find_if_not(road, &Mission::finished);
    if (next != road.end()) TravelTo((*next)->location());
}

}  // namespace

void GoalUiManager::CheckForGoalCompletion() {
    GoalManager::instance()->CatchUp();
    // A second routine would announce the same goal twice. The running one asks for a completed
    // goal again after each popup, so it also picks up those that CatchUp has just found.
    if (!announcing.running()) announcing = StartRoutine(AnnounceCompletedGoals());
}

Routine GoalUiManager::AnnounceCompletedGoals() {
    while (GoalModel* goal = GoalManager::instance()->CompletedGoal()) {
        co_await Until(MapIsClear);
        // The map kept its own celebration back for this one.
        const Ref<GoalPopup> popup = PopupReferences::instance()->Open<GoalPopup>(
            popupTemplate, {MapManager::instance().get(), &MapManager::StartMissionUnlockAnimation});
        popup->Show(*goal, [row = goal->row] {
            // Its button leads elsewhere instead.
            MapManager::instance()->HoldBackNextCity(false);
            RunUnlockAction(row->Unlock_Action_Id);
        });
        SoundManager::instance()->PlaySoundEffect("goal_reached");
        // Only then, so that a player who quits over the news is told again.
        co_await Until([popup] { return !popup; });
        GoalManager::instance()->SetStatus(*goal, EStatus::Obsolete);
    }
}

void GoalUiManager::ShowCurrentGoal() {
    GoalModel* goal = GoalManager::instance()->CurrentGoal();
    if (!goal) return;
    GoalManager::instance()->SetStatus(*goal, EStatus::Active);
    PopupReferences::instance()->Open<GoalPopup>(popupTemplate)->Show(*goal, {this, [goal] { TravelToward(*goal); }});
}
