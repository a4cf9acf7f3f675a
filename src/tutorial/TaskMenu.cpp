#include "tutorial/TaskMenu.h"

#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "missions/model/MissionManager.h"
#include "tutorial/FTUEui.h"
#include "tutorial/StoryMenu.h"
#include "tutorial/TasksManager.h"
#include "tutorial/TutorialCanvas.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(TaskMenu)

namespace {

constexpr float kTaskLingerSeconds = 2;
constexpr float kTaskPunch = 0.12f;
constexpr float kTaskPunchSeconds = 0.5f;

// The storyteller stands where the panel is.
bool SomebodyIsTalking() {
    const TutorialCanvas& tutorial = *TutorialCanvas::instance();
    return StoryMenu::instance()->IsContentActive() || tutorial.scripted->IsShowing() || tutorial.hints->IsShowing();
}

// Until its first wave, a tournament has its start button where the panel is.
bool HasAnyWaveBegun() {
    return LevelManager::instance()->totalHpInWave > GVNumber::Zero;
}

}  // namespace

void TaskMenu::OnCreate() {
    NotificationCenter::AddObserver({this, &TaskMenu::LevelStarted}, "LevelStarted");
    TasksManager::instance()->taskCompleted.Add(this, &TaskMenu::TaskCompleted);
}

void TaskMenu::LevelStarted(const Notification&) {
    shownTask = nullptr;
    // What was reached in the first mission is paid in the next.
    TasksManager::instance()->CheckCompletion();
}

void TaskMenu::OnUpdate() {
    lingering = std::max(lingering - Time::unscaledDelta(), 0.0f);
    const FtueTask* task = lingering > 0 && shownTask ? shownTask : TasksManager::instance()->CurrentTask();
    const bool isWanted =
        task && HasAnyWaveBegun() && !MissionManager::instance()->IsFTUEMissionActive() && !SomebodyIsTalking();
    panel->SetActive(isWanted);
    if (isWanted && (task != shownTask || task->progres != shownProgress)) Show(*task);
}

void TaskMenu::TaskCompleted(const FtueTask& task) {
    Show(task);
    lingering = kTaskLingerSeconds;
    SoundManager::instance()->PlaySoundEffect("task_done");
    Tween::PunchScale(panel->transform(), Vec3(kTaskPunch), kTaskPunchSeconds).Unscaled();
}

void TaskMenu::Show(const FtueTask& task) {
    shownTask = &task;
    shownProgress = task.progres;
    const int target = std::max(task.Target(), 1);
    description->SetText(Locale::GetString(task.stringId));
    count->SetText(fmt::format("{}/{}", task.Count(), target));
    bar->SetFillAmount(static_cast<float>(task.Count()) / static_cast<float>(target));
    reward->SetText(fmt::format("+{}", Math::RoundToInt(task.reward.ToFloat_Unsafe())));
    tick->SetActive(task.IsDone());
}
