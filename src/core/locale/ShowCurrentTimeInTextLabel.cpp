/*
 * A routine started at each enabling rewrites the label, then waits a second; disabling stops it,
 * so enabling again never leaves two running.
 */
#include "core/locale/ShowCurrentTimeInTextLabel.h"

#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(ShowCurrentTimeInTextLabel)

void ShowCurrentTimeInTextLabel::OnEnable() {
    StartRoutine(Tick());
}

Routine ShowCurrentTimeInTextLabel::Tick() {
    const Ref<Label> textField = GetComponent<Label>();
    while (true) {
        textField->SetText(TimerUtility::CurrentTime().ToString("dddd, dd MMMM yyyy HH:mm:ss"));
        co_await Seconds(1);
    }
}
