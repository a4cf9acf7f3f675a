#include "liveops/events/screens/EventUiLayoutBase.h"

#include "engine/ui/Image.h"
#include "liveops/events/screens/EventLayoutUiHeader.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(EventUiLayoutBase)

void EventUiLayoutBase::OpenFrame(SharedEvent event) {
    // One that is only filled anew stays below whatever has opened over it.
    if (!eventDescriptor) EventListeners::instance()->RegisterBackButtonListener(CloseAction());
    eventDescriptor = event;
    eventBackground->SetAlpha(1);
    if (event->cachedBackground) eventBackground->SetSprite(event->cachedBackground);
    tilePatternRef->gameObject().SetActive(event->cachedTile != nullptr);
    tilePatternRef->SetSprite(event->cachedTile);
    headerRef->SetHeader(event->EventTitleCapsNoColor(), event->EventDescription(), CloseAction());
    headerRef->RefreshExpiration(event, 1);
}

void EventUiLayoutBase::CloseFrame() {
    EventListeners::instance()->RemoveBackButtonListener(CloseAction());
    headerRef->ClearHeader();
    eventDescriptor = nullptr;
}
