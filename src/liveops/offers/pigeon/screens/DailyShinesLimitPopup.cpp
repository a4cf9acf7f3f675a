#include "liveops/offers/pigeon/screens/DailyShinesLimitPopup.h"

#include "core/locale/Locale.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(DailyShinesLimitPopup)

namespace {
constexpr float kSecondsToSlide = 0.5f;
}

void DailyShinesLimitPopup::OnCreate() {
    titleText->SetText(Locale::GetString("String_Daily_Shinies_Limit_Title"));
    descriptionText->SetText(
        Locale::GetString("String_Daily_Shinies_Limit_Description", GameVars::dailyShiniesLimit.Value()));
    PlaceAt(xLimit);
}

// In real time, so that it can be read in a battle that is sped up.
void DailyShinesLimitPopup::OnUpdate() {
    const bool isLeaving = secondsShown >= timeToDisappear;
    const float target = isLeaving ? xLimit : 0;
    const float step = std::abs(xLimit) / kSecondsToSlide * Time::unscaledDelta();
    const float x = Math::MoveTowards(content->anchoredPosition().x, target, step);
    PlaceAt(x);
    if (x != target) return;
    secondsShown += Time::unscaledDelta();
    if (isLeaving) Destroy(gameObject());
}

void DailyShinesLimitPopup::PlaceAt(float x) {
    content->SetAnchoredPosition({x, content->anchoredPosition().y});
}
