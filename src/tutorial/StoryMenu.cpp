#include "tutorial/StoryMenu.h"

#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionFinishedMenu.h"
#include "rewards/grant/RewardsManager.h"
#include "tutorial/StoryActor.h"
#include "tutorial/StoryManager.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(StoryMenu)
REGISTER_ACTIONS(StoryMenu, NextLine, FinishStory)

namespace {

constexpr float kSecondsPerLine = 4;
constexpr float kSecondsPerWord = 0.4f;

}  // namespace

void StoryMenu::ShowLevelStartedStory() {
    if (!MissionManager::instance()->IsFTUEMissionActive()) return Play("Start", {this, &StoryMenu::OpenFirstWave});
    Play("Start", {});
    OpenFirstWave();
}

void StoryMenu::ShowMissionFinishedStory() {
    Play("End", {this, &StoryMenu::ShowResults});
}

void StoryMenu::Play(std::string_view placement, Callback then) {
    mission = MissionManager::instance()->currentMission;
    lines = StoryManager::instance()->GetDialogues(mission->missionId(), placement);
    lineIndex = 0;
    sequel = std::move(then);
    ShowContent();
    leftActor->Leave();
    rightActor->Leave();
    leftActor->Listen();
    rightActor->Listen();
    NotificationCenter::PostNotification("StoryStarted", "");
    ShowLine();
}

void StoryMenu::NextLine() {
    ++lineIndex;
    ShowLine();
}

void StoryMenu::ShowLine() {
    if (lineIndex >= lines.count()) return FinishStory();
    const Dialogue& line = lines[lineIndex];
    const bool isLeft = line.screenPos == "Left";
    (isLeft ? rightActor : leftActor)->Listen();
    (isLeft ? leftActor : rightActor)->Speak(line.characterID);

    const std::string words = Locale::GetString(line.stringID);
    text->SetText(words);
    lineAge = 0;
    readingTime = kSecondsPerLine + kSecondsPerWord * static_cast<float>(std::ranges::count(words, ' '));
    SoundManager::instance()->PlaySoundEffect("story_line");
}

void StoryMenu::OnUpdate() {
    if (!IsContentActive()) return;
    if (!IsMissionCurrent()) return FinishStory();
    lineAge += Time::unscaledDelta();
    if (lineAge >= readingTime) NextLine();
}

void StoryMenu::FinishStory() {
    if (!IsContentActive()) return;
    HideContent();
    const Callback then = std::exchange(sequel, {});
    NotificationCenter::PostNotification("StoryFinished", "");
    if (then && IsMissionCurrent()) then();
}

void StoryMenu::ShowContent() {
    GenericInterfaceController::ShowContent();
    content->SetActive(true);
}

void StoryMenu::HideContent() {
    GenericInterfaceController::HideContent();
    content->SetActive(false);
}

bool StoryMenu::IsMissionCurrent() const {
    return mission.get() == MissionManager::CurrentMission();
}

void StoryMenu::OpenFirstWave() {
    const Ref<LevelManager> battle = LevelManager::instance();
    // Time away may have moved the mission on during the scene, and opened a later wave.
    if (!battle->IsAtFirstWave()) return;
    battle->StartRoutine(battle->BeginNextWave());
    NotificationCenter::PostNotification("WaveStarted", "");
}

void StoryMenu::ShowResults() {
    MissionFinishedMenu::instance()->ShowMissionFinished();
    RewardsManager::instance()->ShowHeroPopupIfNeeded(mission->missionId());
}
