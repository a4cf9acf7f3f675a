#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class Label;
class MultiText;

// Counts down to the end of an event's run, and then asks for the refresh that brings the next.
class EventExpiresTextRefresh : public Component {
public:
    void RefreshExpiration(SharedEvent event, float refreshSeconds);
    void StopExpirationRoutine();
    void SetExpirationText(std::string_view text);

    FIELDS(expireTimeRef, parent)

private:
    void OnEnable() override { SetExpirationText(""); }
    Routine CountDown(SharedEvent event, float refreshSeconds);

    Ref<Label> expireTimeRef;
    // Shown only while there is a text.
    Ref<GameObject> parent;
    RoutineHandle refreshExpirationRoutine;
};

// The title, the description, the time left and the close button of an event's screen or the journey's.
class EventLayoutUiHeader : public Component {
public:
    void SetHeader(std::string_view i_title, std::string_view i_description, Callback closeButton);
    void ClearHeader();
    void RefreshExpiration(SharedEvent i_eventDescriptor, float i_refreshTimeSec);
    void OnClosePressed() { closeAction(); }

    FIELDS(eventNameRef, eventDescriptionRef, expirationTextRef)

private:
    void OnDisable() override { closeAction = {}; }

    Ref<MultiText> eventNameRef;
    Ref<Label> eventDescriptionRef;
    Ref<EventExpiresTextRefresh> expirationTextRef;
    Callback closeAction;
};
