#include "telemetry/legal/LegalElementsOnFirstRun.h"

#include "core/util/CoroutineUtils.h"
#include "engine/text/Label.h"
#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/PointerTrigger.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/legal/LegalLinks.h"

REGISTER_COMPONENT(LegalElementsOnFirstRun)

namespace {

constexpr float kFadeInSeconds = 0.3f;
constexpr float kBlinkScale = 1.05f;
constexpr float kBlinkSeconds = 0.7f;
constexpr float kSecondsBetweenBlinks = 1;

}  // namespace

void LegalElementsOnFirstRun::OnStart() {
    eventRef = GetComponent<PointerTrigger>();
    SetShown(false);
}

void LegalElementsOnFirstRun::ShowLegal(Callback onTapToContinue) {
    SetShown(true);
    for (const Ref<Button> button : {PrivacyPolicyRef, TermsOfServiceRef}) {
        const Ref<CanvasGroup> group = button->GetComponent<CanvasGroup>();
        group->SetAlpha(0);
        Tween::Fade(group, 1, kFadeInSeconds);
    }
    eventRef->up.Add(this, &LegalElementsOnFirstRun::Accept);
    callbackRegistered = std::move(onTapToContinue);
    PrivacyPolicyRef->AddListener(LegalLinks::OpenPrivacyPolicy);
    TermsOfServiceRef->AddListener(LegalLinks::OpenTermsOfService);
    StartRoutine(Blink());
    AnalyticsManager::instance()->SendLegalScreenShownEvent();
}

void LegalElementsOnFirstRun::SetShown(bool shown) {
    TapActive = shown;
    PrivacyPolicyRef->gameObject().SetActive(shown);
    TermsOfServiceRef->gameObject().SetActive(shown);
    TapToContinueRef->gameObject().SetActive(shown);
    TOSWarningRef->SetActive(shown);
}

Routine LegalElementsOnFirstRun::Blink() {
    co_await EndOfFrame();
    while (TapActive) {
        co_await CoroutineUtils::BlinkGraphics(TapToContinueRef, kBlinkScale, kBlinkSeconds);
        co_await Seconds(kSecondsBetweenBlinks);
    }
}

void LegalElementsOnFirstRun::Accept() {
    SetShown(false);
    eventRef->up.Clear();
    PrivacyPolicyRef->RemoveAllListeners();
    TermsOfServiceRef->RemoveAllListeners();
    std::exchange(callbackRegistered, nullptr)();
}
