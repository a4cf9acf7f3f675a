#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/tween/Curve.h"
#include "liveops/events/screens/EventTypes.h"
#include "ui/popups/QueueInterface.h"

class EventCard;
class EventUiLayoutBase;
class Image;
class JourneyRewards;
class ScrollView;

struct ThemeLayoutAssociation {
    FIELDS(themeType, layoutRef)

    LayoutThemeType themeType = LayoutThemeType::eStandardEvent;
    Ref<EventUiLayoutBase> layoutRef;
};

// The list of cards: the journey, the running events and the locked ones. The chosen one opens over it.
class EventsMenu : public LoomSingleton<EventsMenu>, public QueueInterface {
public:
    void ShowMenu();
    void CloseMenu();
    // Builds the cards anew, while they are visible.
    void RefreshEventMenu();
    void ShowEventMenu(SharedEvent event);
    void ClearAllLayouts();

    // From the start of its fade in to the start of its fade out.
    bool IsOpen() const;
    // Null when there is no such card.
    Ref<EventCard> GetCard(int index) const;
    Ref<JourneyRewards> journey() const { return journeyRewardsUiRef; }

    FIELDS(cardTemplate, container, cardPanel, layoutsPanelRef, eventCardScroll, mainBackground, showMenuCurve,
           journeyRewardsUiRef, uiLayouts)

private:
    Routine FadeIn();
    Routine FadeOut();
    void RefreshEventCards();
    EventCard& AddCard(std::string name);
    void DestroyCards();
    void ListenToEvents(bool listens);
    void OnEventsChangedCB(const List<std::string>& eventIds);
    void OnLoginRewardsPressedCB(SharedEvent);

    Ref<EventCard> cardTemplate;
    Ref<GameObject> container, cardPanel, layoutsPanelRef;
    Ref<ScrollView> eventCardScroll;
    Ref<Image> mainBackground;
    Curve showMenuCurve{Ease::OutQuad};
    Ref<JourneyRewards> journeyRewardsUiRef;
    List<ThemeLayoutAssociation> uiLayouts;

    List<Ref<EventCard>> eventCards;
    RoutineHandle transition;
    bool isVisible = false;
};
