/*
 * Scrolls a long text down and up in turns. SetText measures it and starts the first pause, then
 * OnUpdate alternates between waiting and scrolling, with `val` serving both phases.
 */
#include "ui/widgets/decor/TextWithAutoScroll.h"

#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/ScrollView.h"

REGISTER_COMPONENT(TextWithAutoScroll)

void TextWithAutoScroll::SetText(std::string_view txt) {
    description->SetText(txt);
    // The text must be laid out before its height is compared with the view.
    Canvas::UpdateAll();
    // The top is 1. The target is flipped after the pause, so the first scroll goes to 0, the end.
    goToVal = 1;
    scrollRect->SetVerticalPosition(1);
    const bool tooLong = description->PreferredHeight() > scrollRect->rectTransform().size().y;
    scrollRect->SetAxes(tooLong ? Axes::Vertical : Axes::None);
    tooLong ? ResumeAnimation() : StopAnimation();
}

void TextWithAutoScroll::ResumeAnimation() {
    phase = Phase::Waiting;
    val = 0;
}

void TextWithAutoScroll::OnUpdate() {
    if (phase == Phase::Scrolling) {
        // With 2 seconds to scroll, a frame of 0.02 moves by 0.01. The step stops at the target
        // exactly, so the comparison below can be met.
        val = Math::MoveTowards(val, goToVal, Time::delta() / timeToScroll);
        scrollRect->SetVerticalPosition(val);
        if (val == goToVal) ResumeAnimation();
    } else if (phase == Phase::Waiting && (val += Time::delta() / timeToWait) >= 1) {
        phase = Phase::Scrolling;
        // From here `val` is a position, read back from the view in case it was moved during the
        // pause.
        val = scrollRect->verticalPosition();
        goToVal = 1 - goToVal;
    }
}
