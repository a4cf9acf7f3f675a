#include "guilds/screens/GuildCountdown.h"

#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "guilds/screens/GuildViews.h"

REGISTER_COMPONENT(GuildCountdown)

int64_t WholeSecondsUntil(DateTime time) {
    return Math::TruncateToLong((time - TimerUtility::CurrentTime()).totalSeconds());
}

void GuildCountdown::UpdateTime(DateTime end, Callback onEnd) {
    GuildViews::SetCaption(*timeLeftText, "String_Ends_in");
    endTime = end;
    endAction = std::move(onEnd);
    Tick();
}

void GuildCountdown::ShowDuration(std::string_view captionKey, int64_t seconds) {
    candUpdateTime = false;
    GuildViews::SetCaption(*timeLeftText, captionKey);
    timeLeftValueText->SetText(TimerUtility::FormatSeconds(seconds, true));
}

void GuildCountdown::OnUpdate() {
    if (candUpdateTime && (elapsedTime += Time::delta()) >= waitForSec) Tick();
}

void GuildCountdown::Tick() {
    const int64_t difference = WholeSecondsUntil(endTime);
    elapsedTime = 0;
    candUpdateTime = difference >= 0;
    timeLeftValueText->SetText(TimerUtility::FormatSeconds(std::max<int64_t>(difference, 0), formatWithDays));
    if (!candUpdateTime) std::exchange(endAction, nullptr)();
}
