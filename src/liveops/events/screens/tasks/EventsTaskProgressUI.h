#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class ButtonWrapper_UI2;
class Image;
class Label;
class ProgressBar;
class SomethingToClaimBehavior;

// The note that explains a task. Any tap closes it.
class TaskTooltip : public Component {
public:
    void ShowTooltip(std::string_view tooltipText);
    void CloseTooltip() { content->SetActive(false); }

    FIELDS(content, textRef)

private:
    void OnDisable() override { CloseTooltip(); }

    Ref<GameObject> content;
    Ref<Label> textRef;
};

// One task's row, as it stood when the list was built. Claimable rows go to the top, and claimed ones to the end.
class EventsTaskProgressUI : public Component {
public:
    enum class Aspect { eProgress, eCanClaim, eClaimed, eNotStarted };

    void Initialize(SharedEventSave i_eventSave, std::shared_ptr<TaskModel> i_task);
    void OnInfoPressed() { taskTooltipRef->ShowTooltip(taskModel->Tooltip()); }
    static std::string Describe(const TaskModel& task);

    FIELDS(TaskDescriptionRef, RewardTextRef, CompletedTextRef, TaskProgressBarRef, startsInTextRef, ClaimButton,
           BadgeImageRef, claimIconRef, taskTooltipRef, somethingToClaim, claimedColor)

private:
    int StoredProgress() const;
    void SetProgress(int value);
    void SetAspect(Aspect i_aspect);
    void OnClaimPressed();
    Routine OfferClaim();
    Routine ShowClaimed(bool animated);
    Routine CountDownToStart();

    Ref<Label> TaskDescriptionRef, RewardTextRef;
    Ref<GameObject> CompletedTextRef;
    Ref<ProgressBar> TaskProgressBarRef;
    Ref<Label> startsInTextRef;
    Ref<ButtonWrapper_UI2> ClaimButton;
    Ref<Image> BadgeImageRef;
    Ref<GameObject> claimIconRef;
    Ref<TaskTooltip> taskTooltipRef;
    Ref<SomethingToClaimBehavior> somethingToClaim;
    Color claimedColor = Colors::kGray;

    SharedEventSave eventSaveRef;
    std::shared_ptr<EventSave::TaskProgressSave> taskProgres;
    std::shared_ptr<TaskModel> taskModel;
    int taskMaxValue = 1;
};
