#include "liveops/events/screens/EventLayoutUiHeader.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "ui/widgets/decor/MultiText.h"

REGISTER_COMPONENT(EventExpiresTextRefresh)
REGISTER_COMPONENT(EventLayoutUiHeader)
REGISTER_ACTIONS(EventLayoutUiHeader, OnClosePressed)

void EventExpiresTextRefresh::RefreshExpiration(SharedEvent event, float refreshSeconds) {
    StopExpirationRoutine();
    refreshExpirationRoutine = StartRoutine(CountDown(std::move(event), refreshSeconds));
}

void EventExpiresTextRefresh::StopExpirationRoutine() {
    refreshExpirationRoutine.Stop();
    SetExpirationText("");
}

void EventExpiresTextRefresh::SetExpirationText(std::string_view text) {
    parent->SetActive(!text.empty());
    expireTimeRef->SetText(text);
}

Routine EventExpiresTextRefresh::CountDown(SharedEvent event, float refreshSeconds) {
    co_await NextFrame();
    if (!event->scheduleModel.HasEndDate() || !EventsManager::GetEventSave(event->eventId)) co_return;
    // This run's end: a refresh moves the schedule on to the next.
    const DateTime end = event->scheduleModel.EndDate();
    for (int64_t left; (left = TimerUtility::ConvertToTimestamp(end - TimerUtility::CurrentTime())) >= 0;) {
        SetExpirationText(
            Format("{0} <color=yellow><b>{1}", Locale::GetString("String_Ends_in"), TimerUtility::FormatSeconds(left)));
        co_await Seconds(refreshSeconds);
    }
    SetExpirationText("");
    co_await NextFrame();
    EventsManager::RefreshEvents();
}

void EventLayoutUiHeader::SetHeader(std::string_view i_title, std::string_view i_description, Callback closeButton) {
    eventNameRef->SetText(i_title);
    eventDescriptionRef->SetText(i_description);
    closeAction = std::move(closeButton);
}

void EventLayoutUiHeader::ClearHeader() {
    eventNameRef->SetText("");
    eventDescriptionRef->SetText("");
    expirationTextRef->StopExpirationRoutine();
}

void EventLayoutUiHeader::RefreshExpiration(SharedEvent i_eventDescriptor, float i_refreshTimeSec) {
    expirationTextRef->RefreshExpiration(std::move(i_eventDescriptor), i_refreshTimeSec);
}
