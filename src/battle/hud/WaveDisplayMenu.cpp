#include "battle/hud/WaveDisplayMenu.h"

#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/tween/Tween.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/towers/TowersManager.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(WaveDisplayMenu)

namespace {

constexpr Vec2 kPanelGone{-319, 2};
constexpr Vec2 kPanelShown{0, 2};
constexpr Vec2 kPanelWaiting{319, 2};
constexpr float kPanelSlideSeconds = 1;

std::string BattleTitle(const Mission& mission) {
    switch (mission.gameMode()) {
        case GameMode::Event:
            return Utf8::ToUpper(Locale::GetString("String_daily")) + ": " +
                   Locale::GetString("String_" + mission.missionId());
        case GameMode::Crux: return Locale::GetString("String_Crux_Crux_Contest");
        case GameMode::ToB:
        case GameMode::ToD: return Locale::GetString(TowersManager::instance()->GetTowerTitle(mission.gameMode()));
        case GameMode::Raid: return Locale::GetString("String_GuildRaid");
        default: return Utf8::ToUpper(mission.LocalizedLocation());
    }
}

void PlacePanel(RectTransform& panel, Vec2 place) {
    Tween::KillAllOf(&panel);
    panel.SetAnchoredPosition(place);
}

void NumberBubble(const RectTransform& panel, std::string_view bubble, int stage) {
    MetagameTMPExtensions::SetInt(*panel.gameObject().Find(bubble)->GetComponentInChildren<Label>(), stage);
}

}  // namespace

void WaveDisplayMenu::OnCreate() {
    if (exists() && instance().get() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    NotificationCenter::AddObserver({this, &WaveDisplayMenu::LevelStarted}, "LevelStarted");
}

void WaveDisplayMenu::OnUpdate() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!displayStarted || !mission) return;
    // The loop can also end while the player is away.
    if (!mission->hasALoopingWave()) {
        fightBossButton->SetActive(false);
        fightHordeButton->SetActive(false);
    }
    if (mission->currentLevel() > mission->nbLevels()) return;
    if (mission->currentLevel() != currentLevel) return ResetDisplay();
    if (mission->currentWaveForLevel() == currentWave) return;
    currentWave = mission->currentWaveForLevel();
    LightReachedWaves();
}

void WaveDisplayMenu::StartDisplay() {
    currentWave = currentLevel = -1;
    currentLevelParent = LevelDisplayParent1;
    PlacePanel(*LevelDisplayParent1, kPanelGone);
    PlacePanel(*LevelDisplayParent2, kPanelWaiting);
    displayStarted = true;
}

void WaveDisplayMenu::ResetDisplay() {
    currentWave = LevelManager::instance()->GetCurrentWaveForLevel();
    currentLevel = LevelManager::instance()->GetCurrentLevel();
    ChangePanels();
}

void WaveDisplayMenu::LevelStarted(const Notification&) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    cityName->SetText(BattleTitle(*mission));
    // A tournament run pays by its score, and not by the stage.
    stageRewardsButton->SetEnabled(mission->gameMode() != GameMode::Crux);
}

void WaveDisplayMenu::ChangePanels() {
    const Ref<RectTransform> outgoing = currentLevelParent;
    currentLevelParent = outgoing == LevelDisplayParent1 ? LevelDisplayParent2 : LevelDisplayParent1;
    NumberBubble(*currentLevelParent, "StartBubble", currentLevel - 1);
    NumberBubble(*currentLevelParent, "EndBubble", currentLevel);
    LightReachedWaves();

    Tween::CompleteAllOf(outgoing);
    Tween::AnchoredMove(outgoing, kPanelGone, kPanelSlideSeconds);
    PlacePanel(*currentLevelParent, kPanelWaiting);
    Tween::AnchoredMove(currentLevelParent, kPanelShown, kPanelSlideSeconds);
}

void WaveDisplayMenu::LightReachedWaves() {
    const GameObject& bubbles = *currentLevelParent->gameObject().Find("WavesBubble");
    for (int i = 0; i < bubbles.childCount(); ++i) {
        bubbles.child(i).SetActive(i < LevelManager::instance()->wavesInLevel);
        bubbles.child(i).child(0).SetActive(i < currentWave);
    }
}
