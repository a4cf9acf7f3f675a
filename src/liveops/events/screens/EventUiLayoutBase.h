#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class EventLayoutUiHeader;
class Image;

// The base of the screens that show one event.
class EventUiLayoutBase : public Component {
public:
    // Empty while it is closed.
    std::string ActiveEventId() const { return eventDescriptor ? eventDescriptor->eventId : ""; }
    // The caller has activated it.
    virtual void ShowEventUi(SharedEvent event) = 0;
    // Also for the back key and the close button.
    virtual void CloseEventUi() = 0;

    FIELDS(eventBackground, tilePatternRef, headerRef)

protected:
    // Takes the event, its pictures, its header and the back key.
    void OpenFrame(SharedEvent event);
    void CloseFrame();

    Ref<Image> eventBackground;
    SharedEvent eventDescriptor;

private:
    Ref<Image> tilePatternRef;
    Ref<EventLayoutUiHeader> headerRef;
};
