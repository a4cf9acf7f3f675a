#include "liveops/events/screens/EventsMenu.h"

#include "core/util/CoroutineUtils.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "liveops/events/screens/EventCard.h"
#include "liveops/events/screens/EventUiLayoutBase.h"
#include "liveops/events/screens/JourneyRewards.h"
#include "liveops/events/screens/ShowEventsMenu.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(EventsMenu)
REGISTER_ACTIONS(EventsMenu, CloseMenu)

namespace {

constexpr float kMenuFadeInSeconds = 0.2f;
constexpr float kMenuFadeOutSeconds = 0.15f;

List<SharedEvent> ByPriority(const EventsManager::EventTable& table) {
    List<SharedEvent> events = table.Values();
    events.Sort([](const SharedEvent& a, const SharedEvent& b) { return a->uiPriority < b->uiPriority; });
    return events;
}

}  // namespace

bool EventsMenu::IsOpen() const {
    return container->activeSelf();
}

Ref<EventCard> EventsMenu::GetCard(int index) const {
    return eventCards.HasIndex(index) ? eventCards[index] : nullptr;
}

void EventsMenu::ShowMenu() {
    ClearAllLayouts();
    if (IsOpen()) return;
    // Now, so that a layout which a link opens during the fade stands above it.
    EventListeners::instance()->RegisterBackButtonListener({this, &EventsMenu::CloseMenu});
    transition.Stop();
    transition = StartRoutine(FadeIn());
}

Routine EventsMenu::FadeIn() {
    mainBackground->gameObject().SetActive(true);
    mainBackground->SetAlpha(1);
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    container->SetActive(true);
    co_await CoroutineUtils::FadeInGraphic(mainBackground, showMenuCurve, kMenuFadeInSeconds);
    RefreshEventCards();
    eventCardScroll->SetVerticalPosition(1);
    isVisible = true;
    FTUEManager::instance()->EventsMenuShown();
}

void EventsMenu::CloseMenu() {
    if (!IsOpen()) return;
    transition.Stop();
    transition = StartRoutine(FadeOut());
}

Routine EventsMenu::FadeOut() {
    EventListeners::instance()->RemoveBackButtonListener({this, &EventsMenu::CloseMenu});
    ListenToEvents(false);
    isVisible = false;
    ClearAllLayouts();
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    container->SetActive(false);
    layoutsPanelRef->SetActive(false);
    DestroyCards();
    co_await CoroutineUtils::FadeOutGraphic(mainBackground, kMenuFadeOutSeconds);

    for (const Ref<ShowEventsMenu>& button : Scenes::FindAll<ShowEventsMenu>()) button->OnEventMenuClosed();
    mainBackground->gameObject().SetActive(false);
    co_await NextFrame();
    FTUEManager::instance()->MapEntered();
    FTUEManager::instance()->EventsMenuClosed();
}

void EventsMenu::ListenToEvents(bool listens) {
    for (auto* change : {&GlobalCallbacks::OnEventsExpired, &GlobalCallbacks::OnEventsDiscovered}) {
        change->Unregister(this, &EventsMenu::OnEventsChangedCB);
        if (listens) change->Register(this, &EventsMenu::OnEventsChangedCB);
    }
}

// An open layout is left alone, unless its run is over: it would go on showing the old save, and selling its pass.
void EventsMenu::OnEventsChangedCB(const List<std::string>& eventIds) {
    const int open = uiLayouts.FindIndex([](const auto& each) { return each.layoutRef->gameObject().activeSelf(); });
    if (open < 0) return RefreshEventMenu();
    EventUiLayoutBase& layout = *uiLayouts[open].layoutRef;
    if (eventIds.Contains(layout.ActiveEventId())) layout.CloseEventUi();
}

void EventsMenu::RefreshEventMenu() {
    if (!isVisible) return;
    const float position = eventCardScroll->verticalPosition();
    RefreshEventCards();
    eventCardScroll->SetVerticalPosition(position);
}

void EventsMenu::RefreshEventCards() {
    ListenToEvents(true);
    DestroyCards();
    GameLoadingManager& profile = *GameLoadingManager::instance();
    profile.RefreshJourneyStartRewards();
    if (!profile.IsJourneyFinished())
        AddCard("Journey").InitializeLoginRewards({this, &EventsMenu::OnLoginRewardsPressedCB});

    for (const SharedEvent& event : ByPriority(EventsManager::GetActiveEvents())) {
        const SharedEventSave save = EventsManager::GetEventSave(event->eventId);
        if (event->IsQuest() || !save || save->IsCompleted()) continue;
        AddCard(event->eventId).InitializeActiveEvent(event, save, {this, &EventsMenu::ShowEventMenu});
    }
    for (const SharedEvent& event : ByPriority(EventsManager::GetPreviewEvents()))
        AddCard(event->eventId).InitializePreviewEvent(event);
}

EventCard& EventsMenu::AddCard(std::string name) {
    const Ref<EventCard> card = eventCards.emplace_back(Instantiate(cardTemplate, cardPanel));
    card->gameObject().SetName(std::move(name));
    return *card;
}

void EventsMenu::DestroyCards() {
    for (const Ref<EventCard>& card : std::exchange(eventCards, {})) {
        // At once, so that the list is laid out without it.
        card->gameObject().SetActive(false);
        Destroy(card->gameObject());
    }
}

void EventsMenu::ClearAllLayouts() {
    for (const ThemeLayoutAssociation& each : uiLayouts) {
        if (each.layoutRef->gameObject().activeSelf()) each.layoutRef->CloseEventUi();
    }
    if (journeyRewardsUiRef->gameObject().activeSelf()) journeyRewardsUiRef->HideContent();
}

void EventsMenu::ShowEventMenu(SharedEvent event) {
    // A promotion leads here as well as the card.
    if (const SharedEventSave save = EventsManager::GetEventSave(event->eventId); save && !save->IsDiscovered())
        save->SetDiscovered();
    layoutsPanelRef->SetActive(true);
    ClearAllLayouts();
    const int index = uiLayouts.FindIndex([&](const auto& each) { return each.themeType == event->layoutTheme; });
    EventUiLayoutBase& layout = *uiLayouts[index].layoutRef;
    layout.gameObject().SetActive(true);
    layout.ShowEventUi(event);
    FTUEManager::instance()->GenericEventMenuShown();
    AnalyticsManager::instance()->OpenPageEvent(event->eventId);
}

void EventsMenu::OnLoginRewardsPressedCB(SharedEvent) {
    layoutsPanelRef->SetActive(true);
    ClearAllLayouts();
    journeyRewardsUiRef->ShowContent();
}
