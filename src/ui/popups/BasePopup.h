#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"

class Button;
class Canvas;

// A modal window: a panel that scales in over an overlay, with a close button and a place on the back-key stack. It is
// copied from a template, initialised once, and destroys itself when closed.
class BasePopup : public Component {
public:
    using DelayAnimationDelegate = Delegate<bool()>;

    // Opens it. The dismiss action runs when the player leaves by the close button, the overlay or the back key.
    virtual void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction);
    // Closes it without the dismiss action. Closing it again does nothing; a kind adds its part in PerformClose.
    void DisableObject();
    void DisableObjectWithDismissAction();
    bool isClosed() const { return closed; }
    // A question or an offer, which means nothing once the battle that it came up in is over.
    virtual bool IsQuestion() const { return false; }

    // These lock a popup open during a guided flow.
    void DisableCloseButtonAndBackAction();
    void DisableOverlayAndBackAction();
    // Brings back the button, but not the back key.
    void EnableCloseButtonAndBackAction();
    void CleanupOverlay();

    // The scale-in waits for as long as this returns true. Set it before Initialize.
    void SetDelayAnimation(DelayAnimationDelegate animDelegate) { delayAnimationCabllack = std::move(animDelegate); }

    FIELDS(useCurveAnimOnShow, curveAnimTime, delayAnimationTime, overrideStandardCurve, overrideShowCurve,
           BackgroundOverlay, OverlayDismissesPopUp, backButtonDismissedPopup, MainPanel, closeButton)

    Ref<Button> BackgroundOverlay;
    Ref<GameObject> MainPanel;
    // May be absent.
    Ref<Button> closeButton;
    bool OverlayDismissesPopUp = false;
    // When false the popup swallows the back key.
    bool backButtonDismissedPopup = true;

protected:
    // What DisableObject does. An override calls this one, at once or later; until it has, the popup is still open.
    virtual void PerformClose();
    // Releases the actions of the kind's own buttons.
    virtual void CleanUp() = 0;
    virtual void OnShowAnimationFinished() {}
    void LeaveBackStack();

    Ref<Canvas> activeCanvas;
    Callback dismissAction;

private:
    void OnBackPressed();
    void DismissOnClick(Button& button);
    void ShowCloseButton(bool shown);
    void DisableBackAction();
    Routine PrepareOverlay();
    Routine ScaleIn();

    DelayAnimationDelegate delayAnimationCabllack;
    bool useCurveAnimOnShow = true;
    // Seconds.
    float curveAnimTime = 0.3f;
    float delayAnimationTime = 0;
    bool overrideStandardCurve = false;
    Curve overrideShowCurve;
    bool closing = false;
    bool closed = false;
};
