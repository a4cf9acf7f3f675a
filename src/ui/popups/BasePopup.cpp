#include "ui/popups/BasePopup.h"

#include "core/curves/AnimationCurvesManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HitArea.h"
#include "engine/ui/widgets/Button.h"
#include "online/cloud/CloudManagerRunner.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(BasePopup)
REGISTER_ACTIONS(BasePopup, DisableObject, DisableObjectWithDismissAction)

namespace {
constexpr float kOverlayOverscan = 1.1f;
}

void BasePopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    GlobalCallbacks::OnPopupOpen.NotifyAction();
    dismissAction = std::move(i_dismissAction);
    CloudManagerRunner::BugsnagSetContext("BasePopup.Initialize (enable): " + gameObject().name());
    activeCanvas = i_activeCanvas;
    StartRoutine(PrepareOverlay());
    StartRoutine(ScaleIn());
    EventListeners::instance()->RegisterBackButtonListener({this, &BasePopup::OnBackPressed});
    if (closeButton) DismissOnClick(*closeButton);
}

void BasePopup::DisableObject() {
    if (closed || closing) return;
    closing = true;
    Guard([&] { PerformClose(); });
    closing = false;
}

void BasePopup::DisableObjectWithDismissAction() {
    if (closed) return;
    DisableObject();
    dismissAction();
}

void BasePopup::OnBackPressed() {
    if (backButtonDismissedPopup) DisableObjectWithDismissAction();
}

void BasePopup::PerformClose() {
    if (std::exchange(closed, true)) return;
    Destroy(gameObject());
    GlobalCallbacks::OnPopupClosed.NotifyAction();
    CloudManagerRunner::BugsnagSetContext("BasePopup.DisableObject (disable): " + gameObject().name());
    LeaveBackStack();
    if (closeButton) closeButton->RemoveAllListeners();
    CleanupOverlay();
    CleanUp();
}

void BasePopup::DisableCloseButtonAndBackAction() {
    if (closeButton) ShowCloseButton(false);
    DisableBackAction();
}

void BasePopup::DisableOverlayAndBackAction() {
    if (std::exchange(OverlayDismissesPopUp, false)) CleanupOverlay();
    DisableBackAction();
}

void BasePopup::EnableCloseButtonAndBackAction() {
    if (!closeButton) return;
    ShowCloseButton(true);
    closeButton->RemoveListener(this, &BasePopup::DisableObject);
    closeButton->AddListener(this, &BasePopup::DisableObject);
}

void BasePopup::CleanupOverlay() {
    BackgroundOverlay->RemoveAllListeners();
}

void BasePopup::DismissOnClick(Button& button) {
    if (dismissAction) button.AddListener(dismissAction);
    button.AddListener(this, &BasePopup::DisableObject);
}

void BasePopup::ShowCloseButton(bool shown) {
    // An invisible button lies over a picture, which is its parent.
    GameObject& button = closeButton->gameObject();
    (button.GetComponent<HitArea>() ? *button.parent() : button).SetActive(shown);
}

void BasePopup::DisableBackAction() {
    if (std::exchange(backButtonDismissedPopup, false)) LeaveBackStack();
}

void BasePopup::LeaveBackStack() {
    if (EventListeners::exists())
        EventListeners::instance()->RemoveBackButtonListener({this, &BasePopup::OnBackPressed});
}

Routine BasePopup::PrepareOverlay() {
    // Whoever opened the popup may still change the flag in this frame.
    co_await EndOfFrame();
    if (OverlayDismissesPopUp && !closed) DismissOnClick(*BackgroundOverlay);
    BackgroundOverlay->rectTransform().SetSize(Canvas::size() * kOverlayOverscan);
}

Routine BasePopup::ScaleIn() {
    const Curve curve = overrideStandardCurve ? overrideShowCurve : AnimationCurvesManager::instance()->showPopupCurve;
    const Ref<Transform> panel = &MainPanel->transform();
    const Vec3 restScale = panel->localScale();
    const auto pose = [&](float progress) { panel->SetLocalScale({Vec2(curve.Evaluate(progress)), 1}); };

    pose(0);
    co_await Until([&] { return !delayAnimationCabllack(); });
    if (delayAnimationTime > 0) co_await Seconds(delayAnimationTime);
    for (float progress = 0; progress < 1;) {
        co_await EndOfFrame();
        progress += TimeUtils::UnscaledDeltaTime() / curveAnimTime;
        pose(progress);
    }
    panel->SetLocalScale(restScale);
    // It may have been closed in this very frame.
    if (!closed) OnShowAnimationFinished();
}
