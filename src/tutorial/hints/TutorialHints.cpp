/*
 * Runs the single hint on screen and watches for quiet moments on the map. While a hint is up,
 * each update tests whether it was heeded or has expired and triggers the matching condition. The
 * hint then stays until an action calls Hide or Show. With no hint up, the update measures rest
 * and quiet instead, and offers the starting conditions of some tutorials once the map has been
 * quiet long enough.
 */
#include "tutorial/hints/TutorialHints.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/hud/HeroHolderMenu.h"
#include "engine/input/Input.h"
#include "missions/map/MapManager.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/TutorialCanvas.h"
#include "tutorial/hints/TutorialStateMachine.h"

REGISTER_COMPONENT(TutorialHints)

namespace {

constexpr float kHintSeconds = 12;
constexpr float kSecondsBetweenHints = 30;
constexpr float kSecondsBetweenRepeats = 45;
// Long enough for the camera to show what a finished city has opened.
constexpr float kQuietMapSeconds = 4;
// Nothing pops up under a finger that is moving the map.
constexpr float kSecondsAfterTouch = 1.5f;
constexpr float kSecondsToExplore = 10;

}  // namespace

void TutorialHints::Show(TutorialHint shown) {
    // Must come before the new hint is stored, since it clears the hint and restarts the clock
    // that both the time limit and the rest use.
    Hide();
    hint = std::move(shown);
    lastHide = hint->hide;
    FTUEui& overlay = *TutorialCanvas::instance()->hints;
    overlay.ShowStoryteller(hint->text, hint->anchor);
    if (hint->target) overlay.PointAt(*hint->target);
    if (hint->next != TutorialCondition::None && !hint->isHeeded)
        overlay.ActivateStoryTellerButton({this, &TutorialHints::Heed});
}

void TutorialHints::Hide() {
    hint.reset();
    sinceLastChange = 0;
    TutorialCanvas::instance()->hints->HideAll();
}

bool TutorialHints::IsRested(TutorialCondition hide) const {
    // After a reminder about upgrades, another one about upgrades waits 45 seconds, but one about
    // rewards just 30.
    return !hint && sinceLastChange >= (hide == lastHide ? kSecondsBetweenRepeats : kSecondsBetweenHints);
}

void TutorialHints::LeaveTimeToExplore() {
    quietOnMap = -kSecondsToExplore;
}

HeroHolderMenu* TutorialHints::NeglectedCard() {
    HeroHolderMenu* cheapest = nullptr;
    const GameObject& cards = *FtueTargets::instance()->heroCard->parent();
    for (const Ref<HeroHolderMenu>& card : cards.GetComponentsInChildren<HeroHolderMenu>()) {
        if (!card->hero || card->hero->IsDead()) continue;
        // The cheapest upgrade stands for the least gold spent. On a tie the earlier card stays,
        // and dead heroes don't count.
        if (!cheapest || card->hero->GetUpgradeCost() < cheapest->hero->GetUpgradeCost()) cheapest = card.get();
    }
    return cheapest;
}

void TutorialHints::OnUpdate() {
    // Nobody sees anything behind the loading screen.
    if (!GameLoadingManager::instance()->finished()) return;
    // A hint that a popup has covered keeps its time for afterwards.
    const bool isCovered = hint && !TutorialCanvas::instance()->hints->IsShowing() && AnyPopupIsOpen();
    if (!isCovered) sinceLastChange += Time::unscaledDelta();
    hint ? WatchHint() : WatchMap();
}

void TutorialHints::WatchHint() {
    // Tested before the time limit, so a hint heeded in its last moment still goes on to its next
    // condition.
    if (hint->isHeeded && hint->isHeeded()) return Heed();
    if (sinceLastChange >= kHintSeconds) TutorialStateMachine::Instance().TriggerCondition(hint->hide);
}

void TutorialHints::Heed() {
    TutorialStateMachine::Instance().TriggerCondition(hint->next != TutorialCondition::None ? hint->next : hint->hide);
}

void TutorialHints::WatchMap() {
    const bool isOnMap = MapManager::instance()->IsContentActive();
    // Rest between hints is thus gathered off the map, and not while the player is being guided.
    if (isOnMap || FTUEManager::instance()->IsGuiding()) sinceLastChange = 0;
    // A popup interrupts the exploring, and a battle ends it.
    quietOnMap = MapIsClear() ? quietOnMap + Time::unscaledDelta() : isOnMap ? std::min(quietOnMap, 0.0f) : 0;
    // Holds the clock at 2.5 seconds at most, so 1.5 more must pass after the finger lifts. Time
    // left for exploring is below zero and isn't affected.
    if (Input::pointerIsDown()) quietOnMap = std::min(quietOnMap, kQuietMapSeconds - kSecondsAfterTouch);
    if (quietOnMap < kQuietMapSeconds) return;
    // Starts over even if nothing below passes, so the offers repeat every 4 quiet seconds.
    quietOnMap = 0;
    // The order sets the priority: once one of these has taken the lock, later steps that check
    // the lock don't run.
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::RulesNew_StartCondition);
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::RulesOld_StartCondition);
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::GuildUnl_StartCondition);
}
