#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class FtueTask;
class Image;
class Label;
struct Notification;

// The battle's small panel with the active early-game task. It lingers on a finished one before it shows the next.
class TaskMenu : public Component {
public:
    FIELDS(panel, description, bar, count, reward, tick)

private:
    void OnCreate() override;
    void OnUpdate() override;

    void LevelStarted(const Notification&);
    void TaskCompleted(const FtueTask& task);
    void Show(const FtueTask& task);

    Ref<GameObject> panel;
    Ref<Label> description;
    Ref<Image> bar;
    Ref<Label> count;
    Ref<Label> reward;
    Ref<GameObject> tick;

    const FtueTask* shownTask = nullptr;
    GVNumber shownProgress;
    // Real seconds for which a finished task still stays.
    float lingering = 0;
};
