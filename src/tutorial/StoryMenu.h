#pragma once

#include "tutorial/Dialogue.h"
#include "ui/menus/GenericInterfaceController.h"

class Label;
class Mission;
class StoryActor;

// Plays a scene of the story over the battlefield. A tap brings the next line, and so does waiting, since a squad
// that is left alone must still get to fight. The skip button and the back key end the scene.
class StoryMenu : public GenericInterfaceController<StoryMenu> {
public:
    // Opens the first wave when the scene ends, or at once in the first mission.
    void ShowLevelStartedStory();
    // Leads on to the screen of the finished mission.
    void ShowMissionFinishedStory();
    void NextLine();
    void FinishStory();

    void ShowContent() override;
    void HideContent() override;
    bool IsContentActive() const override { return content->activeSelf(); }
    void PerformBackButtonActions() override { FinishStory(); }

    FIELDS(content, leftActor, rightActor, text)

    Ref<GameObject> content;

private:
    void OnUpdate() override;

    void Play(std::string_view placement, Callback then);
    void ShowLine();
    bool IsMissionCurrent() const;
    void OpenFirstWave();
    void ShowResults();

    Ref<StoryActor> leftActor, rightActor;
    Ref<Label> text;

    std::shared_ptr<Mission> mission;
    List<Dialogue> lines;
    int lineIndex = 0;
    // In real seconds.
    float lineAge = 0;
    float readingTime = 0;
    Callback sequel;
};
