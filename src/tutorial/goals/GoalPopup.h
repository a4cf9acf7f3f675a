#pragma once

#include "ui/popups/BasePopup.h"

class Image;
class Label;
class ProgressBar;
struct GoalModel;

// A goal: what it opens and how much of the road to it is cleared, or the news that it has been reached.
class GoalPopup : public BasePopup {
public:
    // The action is that of its button.
    void Show(const GoalModel& goal, Callback action);
    void Go();

    DERIVED_FIELDS(BasePopup, title, background, icon, name, description, progress, buttonText)

private:
    void CleanUp() override { onGo = {}; }

    Ref<Label> title, name, description, buttonText;
    Ref<Image> background, icon;
    Ref<ProgressBar> progress;
    Callback onGo;
};
