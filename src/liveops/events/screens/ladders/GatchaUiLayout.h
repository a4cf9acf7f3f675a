#pragma once

#include "liveops/events/screens/EventUiLayoutBase.h"

class ButtonWrapper_UI2;
class GatchaLadderRewardElement;
class GatchaRewardContainer;
class ProgressBadge;
class ProgressBarMultiTier;
class ScrollView;

// The reward ladder: a step for each task, whose cells lie by turns to the left and the right of one long bar.
class GatchaUiLayout : public EventUiLayoutBase {
public:
    void ShowEventUi(SharedEvent event) override;
    void CloseEventUi() override;

    DERIVED_FIELDS(EventUiLayoutBase, scrollRectRef, leftLayout, rightLayout, progressBar, rungHolder, cellTemplate,
                   rungTemplate, progressBadge, uiElements, fadeInTime)

protected:
    struct Step {
        int index;
        std::shared_ptr<TaskModel> task;
        // The points of this task and all before it.
        int tier;
    };

    // Makes the step's cells and fills in its rung. Returns the cell that the rung is level with.
    virtual GatchaRewardContainer& BuildStep(const Step& step, GatchaLadderRewardElement& rung);
    GatchaRewardContainer& AddCell(const Step& step, GameObject& column, RewardRestriction restriction);

    Ref<GameObject> leftLayout, rightLayout;
    SharedEventSave eventSave;

private:
    Routine Open();
    List<Step> Steps() const;
    void BuildLadder(const List<Step>& steps);
    void ShowProgress(const List<Step>& steps);
    float OpeningScrollPosition(const List<Step>& steps) const;
    void ClearLadder();

    Ref<ScrollView> scrollRectRef;
    Ref<ProgressBarMultiTier> progressBar;
    Ref<GameObject> rungHolder;
    Ref<GatchaRewardContainer> cellTemplate;
    Ref<GatchaLadderRewardElement> rungTemplate;
    Ref<ProgressBadge> progressBadge;
    // Shown once the background has faded in.
    List<Ref<GameObject>> uiElements;
    float fadeInTime = 0.3f;
};

// The pass: every step has a free cell on the left and a premium one on the right.
class BattlepassGatchaUiLayout : public GatchaUiLayout {
public:
    void ShowEventUi(SharedEvent event) override;
    void CloseEventUi() override;

    DERIVED_FIELDS(GatchaUiLayout, unlockButtonRef)

private:
    GatchaRewardContainer& BuildStep(const Step& step, GatchaLadderRewardElement& rung) override;
    void RefreshPremiumButton();
    void OnUnlockPressed();

    Ref<ButtonWrapper_UI2> unlockButtonRef;
};
