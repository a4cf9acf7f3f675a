#pragma once

#include "ui/popups/BasePopup.h"

class Label;
class OpenAdButtonBehavior;
class ProgressBar;

// Shows how much speed-up is left, and offers the video that adds to it.
class BigPopup_Zeppelin : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;
    void OnAdButtonPressed();

    DERIVED_FIELDS(BasePopup, progressBarRef, openAdButtonRef, progressBarHintTextRef)

private:
    void CleanUp() override { StopAllRoutines(); }
    Routine KeepRefreshing();
    void RefreshButton();
    void RefreshBar();

    Ref<ProgressBar> progressBarRef;
    Ref<OpenAdButtonBehavior> openAdButtonRef;
    Ref<Label> progressBarHintTextRef;
};
