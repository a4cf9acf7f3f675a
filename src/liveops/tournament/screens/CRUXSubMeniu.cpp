/*
 * Switches between the hub's pages. Each way of showing a page goes through ShowMenu, which puts
 * it at rest and open to taps, while the page it replaces is hidden and remembered for PopMenu. A
 * slide is laid on top of that: the page is first shown in place, then blocked, moved aside and
 * tweened back, and a routine calls ShowMenu again once it has arrived.
 */
#include "liveops/tournament/screens/CRUXSubMeniu.h"

#include "engine/render/Screen.h"
#include "engine/scene/RectTransform.h"
#include "engine/tween/Tween.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(CRUXSubMeniu)
REGISTER_ACTIONS(CRUXSubMeniu, OnCloseButtonPressed)
REGISTER_COMPONENT(CruxLeagueMenu)

namespace {
constexpr float kPageSlideSeconds = 0.3f;
constexpr float kPageSettleSeconds = 0.1f;
}  // namespace

void CRUXSubMeniu::OnEnable() {
    // The pointer to a virtual method reaches the override of the actual page. OnDisable has to
    // build the same delegate to take it off.
    EventListeners::instance()->RegisterBackButtonListener({this, &CRUXSubMeniu::OnCloseButtonPressed});
}

void CRUXSubMeniu::OnDisable() {
    if (EventListeners::exists())
        EventListeners::instance()->RemoveBackButtonListener({this, &CRUXSubMeniu::OnCloseButtonPressed});
}

// It may have been left in the middle of a slide.
void CRUXSubMeniu::ShowMenu() {
    Tween::KillAllOf(&rectTransform());
    CRUXMenu::instance()->SetCruxMenuActive(*this);
    rectTransform().SetAnchoredPosition({0, 0});
    closeButton->SetActive(true);
    blockScreen->SetActive(false);
    gameObject().SetActive(true);
}

void CRUXSubMeniu::ShowNoAnim(CRUXSubMeniu* oldMenu) {
    if (oldMenu) TakeOverFrom(*oldMenu);
    ShowMenu();
}

void CRUXSubMeniu::ShowFromRight(CRUXSubMeniu* oldMenu, bool useMask, AnimationTypes animType) {
    ShowNoAnim(oldMenu);
    // A page that cannot be filled closes the hub.
    if (!IsContentActive()) return;
    StartRoutine(Transition(useMask));
    gameObject().SetAsLastSibling();
    const float margin = animType == AnimationTypes::Screen ? Screen::size().x : 0;
    // For a page 800 wide on a screen of 1000, the slide starts at x = 800, or at 1800 with
    // AnimationTypes::Screen.
    rectTransform().SetAnchoredPosition({rectTransform().size().x + margin, 0});
    Tween::AnchoredMoveX(&rectTransform(), 0, kPageSlideSeconds);
}

void CRUXSubMeniu::TakeOverFrom(CRUXSubMeniu& oldMenu) {
    oldMenu.HideContentInternal();
    previousMenu = &oldMenu;
}

void CRUXSubMeniu::HideContentInternal() {
    blockScreen->SetActive(true);
    gameObject().SetActive(false);
}

Routine CRUXSubMeniu::Transition(bool useMask) {
    blockScreen->SetActive(true);
    if (useMask) {
        closeButton->SetActive(false);
        CRUXMenu::instance()->PrepareCruxMenuForAnimation(*this);
    }
    // Waits 0.4 s, a little longer than the 0.3 s slide, as ShowMenu kills tweens and would cut it
    // short.
    co_await Seconds(kPageSlideSeconds + kPageSettleSeconds);
    ShowMenu();
}

void CRUXSubMeniu::PopMenu() {
    if (previousMenu) {
        previousMenu->ShowNoAnim(this);
    } else {
        CRUXMenu::instance()->CloseMenu();
    }
}
