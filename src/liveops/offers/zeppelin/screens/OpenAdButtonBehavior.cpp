#include "liveops/offers/zeppelin/screens/OpenAdButtonBehavior.h"

#include "core/locale/Locale.h"
#include "online/session/OnlineManager.h"
#include "telemetry/ads/AdsManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(OpenAdButtonBehavior)

Routine SecondsWithoutAnAd(float seconds) {
    for (float counted = 0; counted <= seconds;) {
        co_await NextFrame();
        if (!AdsManager::instance()->IsAdPlaying()) counted += Time::delta();
    }
}

void OpenAdButtonBehavior::SetStateCallback(State state, Callback action, bool showDisabled) {
    buttonStates[state].buttonAction = std::move(action);
    buttonStates[state].showDisabled = showDisabled;
    RefreshState();
}

void OpenAdButtonBehavior::SetStateText(State state, std::string text) {
    buttonStates[state].text = std::move(text);
    RefreshState();
}

void OpenAdButtonBehavior::RefreshState() {
    const bool canShow = OnlineManager::HasInternet() && OnlineManager::instance()->IsCurrentTimeValid() &&
                         AdsManager::instance()->IsAdAvailable();
    const State state = canShow ? State::AdAvailable : State::AdNotAvailable;
    if (std::exchange(currentState, state) == state || canShow || !gameObject().activeInHierarchy()) return;
    StopAllRoutines();
    StartRoutine(ShowLoading());
}

void OpenAdButtonBehavior::RefreshText() {
    GetComponent<ButtonWrapper_UI2>()->SetButtonText(IsLoading() ? Locale::GetString("String_loading") + "..."
                                                                 : buttonStates[currentState].text);
}

void OpenAdButtonBehavior::RefreshCallback() {
    const StateActions& actions = buttonStates[currentState];
    GetComponent<ButtonWrapper_UI2>()->SetActionCallback(
        actions.buttonAction ? Callback(this, &OpenAdButtonBehavior::OnPressed) : nullptr,
        actions.showDisabled && !IsLoading());
}

void OpenAdButtonBehavior::RefreshButton() {
    RefreshText();
    RefreshCallback();
}

void OpenAdButtonBehavior::OnPressed() {
    // A copy, since the action may set its own successor.
    const Callback action = buttonStates[currentState].buttonAction;
    action();
    RefreshButton();
}

Routine OpenAdButtonBehavior::ShowLoading() {
    showsLoading = true;
    RefreshButton();
    co_await SecondsWithoutAnAd(static_cast<float>(loadingAdDisplaySeconds));
    showsLoading = false;
    RefreshButton();
}
