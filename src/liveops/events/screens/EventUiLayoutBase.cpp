#include "liveops/events/screens/EventUiLayoutBase.h"

#include "engine/ui/Image.h"
#include "liveops/events/screens/EventLayoutUiHeader.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(EventUiLayoutBase)

void EventUiLayoutBase::OpenFrame(SharedEvent event) {
    EventListeners::instance()->RegisterBackButtonListener({this, &EventUiLayoutBase::CloseEventUi});
    eventDescriptor = event;
    eventBackground->SetAlpha(1);
    if (event->cachedBackground) eventBackground->SetSprite(event->cachedBackground);
    tilePatternRef->gameObject().SetActive(event->cachedTile != nullptr);
    tilePatternRef->SetSprite(event->cachedTile);
    headerRef->SetHeader(event->EventTitleCapsNoColor(), event->EventDescription(),
                         {this, &EventUiLayoutBase::CloseEventUi});
    headerRef->RefreshExpiration(event, 1);
}

void EventUiLayoutBase::CloseFrame() {
    EventListeners::instance()->RemoveBackButtonListener({this, &EventUiLayoutBase::CloseEventUi});
    headerRef->ClearHeader();
    eventDescriptor = nullptr;
}
