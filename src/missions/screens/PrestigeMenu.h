#pragma once

#include "core/singletons/LoomSingleton.h"

class ButtonWrapper_UI2;
class Image;
class Label;

// Asks whether to cash the running mission in, or to leave its raid node. It also owns the two images over the whole
// battlefield that other sequences fade.
class PrestigeMenu : public LoomSingleton<PrestigeMenu> {
public:
    void ShowContent();
    void HideContent();
    void Prestige();
    void SetupForEvent();
    bool visible() const { return visible_; }
    // A retreat from a raid node is confirmed, and the server has yet to release the node.
    static bool IsRetreating() { return exists() && instance()->retreat.running(); }

    FIELDS(eventContent, prestigeButton, stageReachedText, timePlayedText, black, vignette, blackScreen)

    // The stage reached and the time played.
    Ref<GameObject> eventContent;
    Ref<Image> vignette, blackScreen;

private:
    void OnCreate() override;
    Routine BailOutOfRaid();

    Ref<ButtonWrapper_UI2> prestigeButton;
    Ref<Label> stageReachedText, timePlayedText;
    // The backdrop, with the panel on it.
    Ref<GameObject> black;
    bool visible_ = false;
    RoutineHandle retreat;
};
