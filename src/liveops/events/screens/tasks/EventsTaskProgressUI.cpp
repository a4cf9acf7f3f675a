#include "liveops/events/screens/tasks/EventsTaskProgressUI.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/bars/ProgressBar.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(TaskTooltip)
REGISTER_ACTIONS(TaskTooltip, CloseTooltip)
REGISTER_COMPONENT(EventsTaskProgressUI)
REGISTER_ACTIONS(EventsTaskProgressUI, OnInfoPressed)

namespace {

constexpr float kClaimFadeSeconds = 0.3f;

// The task's text opens a colour before each value.
std::string GetValueText(const std::string& i_value) {
    if (i_value.empty()) return "";
    const std::optional<int> number = Strings::TryParse<int>(i_value);
    return (number ? std::to_string(*number) : Locale::GetString(i_value)) + "</color>";
}

}  // namespace

void TaskTooltip::ShowTooltip(std::string_view tooltipText) {
    textRef->SetText(tooltipText);
    content->SetActive(true);
}

std::string EventsTaskProgressUI::Describe(const TaskModel& task) {
    const std::string key = (TaskRules::GetTaskMax(task) == 1 ? "ETask1_" : "") + EnumName(task.taskType());
    return Locale::GetString(key, GetValueText(task.LocaleVal1), GetValueText(task.LocaleVal2));
}

void EventsTaskProgressUI::Initialize(SharedEventSave i_eventSave, std::shared_ptr<TaskModel> i_task) {
    eventSaveRef = std::move(i_eventSave);
    taskModel = std::move(i_task);
    taskProgres = eventSaveRef->GetTaskProgress(taskModel->UniqueId);
    if (!taskProgres) taskProgres = EventSave::CreateEmptyTaskSave(*taskModel);
    taskMaxValue = TaskRules::GetTaskMax(*taskModel);
    RewardTextRef->SetText(XpText(taskModel->taskReward));
    TaskDescriptionRef->SetText(Describe(*taskModel));
    TaskProgressBarRef->SetValueMax(TaskRules::GetProgressBarDisplayedMaxValue(*taskModel));

    if (TimerUtility::CurrentTime() < taskModel->startTime) return SetAspect(Aspect::eNotStarted);
    SetProgress(StoredProgress());
    somethingToClaim->ShowSomethingToClaimExlamaitionFormat(!taskProgres->uiDiscovered);
    if (!taskProgres->uiDiscovered) eventSaveRef->OnTaskDiscovered(*taskProgres);
}

int EventsTaskProgressUI::StoredProgress() const {
    if (taskProgres->Claimed || taskProgres->IsComplete(*taskModel)) return taskMaxValue;
    return std::min(TaskRules::NumberIn(taskProgres->ProgressVal1), taskMaxValue);
}

void EventsTaskProgressUI::SetProgress(int value) {
    TaskProgressBarRef->SetValueCurrent(value);
    SetAspect(Aspect::eProgress);
    if (value >= taskMaxValue) StartRoutine(taskProgres->Claimed ? ShowClaimed(false) : OfferClaim());
}

// Rows change places at the end of the frame, when all of them are there.
Routine EventsTaskProgressUI::OfferClaim() {
    co_await EndOfFrame();
    SetAspect(Aspect::eCanClaim);
    gameObject().SetAsFirstSibling();
}

void EventsTaskProgressUI::OnClaimPressed() {
    eventSaveRef->OnTaskProgressClaimed(taskModel->UniqueId);
    SoundManager::instance()->PlaySoundEffect("task_done");
    StartRoutine(ShowClaimed(true));
}

Routine EventsTaskProgressUI::ShowClaimed(bool animated) {
    ClaimButton->SetActionCallback({}, false);
    co_await EndOfFrame();
    TaskProgressBarRef->DisableText();
    TaskProgressBarRef->SetMaxValue();
    if (animated) co_await Seconds(ClaimButton->FadeElements(false, kClaimFadeSeconds));
    SetAspect(Aspect::eClaimed);
    gameObject().SetAsLastSibling();
}

Routine EventsTaskProgressUI::CountDownToStart() {
    for (TimeSpan left; (left = taskModel->startTime - TimerUtility::CurrentTime()) > TimeSpan::Zero();) {
        startsInTextRef->SetText(Locale::GetString("String_Starts_In", TimerUtility::FormatTimeInterval(left), ""));
        co_await Seconds(1);
    }
    TaskProgressBarRef->EnableText();
    SetProgress(0);
}

void EventsTaskProgressUI::SetAspect(Aspect i_aspect) {
    const bool canClaim = i_aspect == Aspect::eCanClaim;
    const bool isClaimed = i_aspect == Aspect::eClaimed;
    const bool waits = i_aspect == Aspect::eNotStarted;
    ClaimButton->gameObject().SetActive(canClaim);
    ClaimButton->SetButtonText(Locale::GetString("String_claim"));
    ClaimButton->SetActionCallback(canClaim ? Callback(this, &EventsTaskProgressUI::OnClaimPressed) : Callback());
    claimIconRef->SetActive(isClaimed);
    CompletedTextRef->SetActive(isClaimed);
    BadgeImageRef->SetGreyscale(waits || isClaimed);
    if (isClaimed) TaskDescriptionRef->SetColor(claimedColor);
    startsInTextRef->gameObject().SetActive(waits);
    if (!waits) return;
    TaskProgressBarRef->DisableText();
    StartRoutine(CountDownToStart());
}
