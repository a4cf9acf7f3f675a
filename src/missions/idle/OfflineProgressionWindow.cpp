#include "missions/idle/OfflineProgressionWindow.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"
#include "state/tuning/GameVars.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(OfflineProgressionWindow)
REGISTER_ACTIONS(OfflineProgressionWindow, Hide)

void OfflineProgressionWindow::OnCreate() {
    LoomSingleton::OnCreate();
    // The squad's tower, raid or daily mission may end beneath it.
    for (auto* change : {&GlobalCallbacks::OnInterfaceOpen, &GlobalCallbacks::OnInterfaceClosed}) {
        change->Register({this, [this](QueueInterface*) {
                              if (closeArea->activeSelf()) Hide();
                          }});
    }
}

void OfflineProgressionWindow::Show(Mission& mission, Vec3 position) {
    using Options = Mission::GetOfflineProgressionOptions;
    EventListeners::instance()->RegisterBackButtonListener({this, &OfflineProgressionWindow::Hide});
    closeArea->SetActive(true);
    tooltip->gameObject().SetActive(true);
    Place(position);
    MapManager::instance()->DisableControls(false);

    const int pastLastStage = mission.nbLevels() + 1;
    const auto soFar = mission.GetOfflineProgression(Options::CurrentProgress);
    const int reached = std::min(soFar.levelReached, pastLastStage);
    const int reachable =
        std::min(mission.GetOfflineProgression(Options::MaximumAchievable).levelReached, pastLastStage);
    const bool stuck = mission.currentLevel() >= reachable;
    const bool advancing = !stuck && reached < reachable;
    const bool cleared = reached == pastLastStage;

    progressBarHolder->SetActive(!stuck);
    heroBlockedText->SetActive(!advancing && !cleared);
    currentLevel->gameObject().SetActive(advancing);
    maxLevelReachedText->gameObject().SetActive(!stuck && !advancing);
    detailsTextSpeedup->gameObject().SetActive(false);
    detailsText->gameObject().SetActive(true);
    detailsText->SetColor(stuck && !cleared ? Colors::kRed : Colors::kBlack);
    if (!stuck)
        ShowBar(std::max(mission.currentLevel() - soFar.levelCount - 1, 0), reachable - 1, mission.currentLevel());
    if (!advancing)
        return detailsText->SetText(Locale::GetString(cleared ? "String_offline_cleared" : "String_need_help"));
    currentLevel->SetText(Locale::GetString("String_current_stage", reached - 1));
    ShowPace(mission);
}

void OfflineProgressionWindow::Place(Vec3 position) {
    const Vec2 scale = transform().worldScale();
    const Vec2 room = rectTransform().size() * scale;
    const Vec2 size = tooltip->size() * scale;
    if (position.x + size.x > room.x) position.x = std::max(0.0f, position.x - size.x);
    if (position.y + size.y > room.y) position.y -= size.y;
    tooltip->SetPosition(position);
}

void OfflineProgressionWindow::ShowBar(int from, int to, int stage) {
    minLevel->SetText(std::to_string(from));
    maxLevel->SetText(std::to_string(to));
    progressBar->SetFillAmount(Math::InverseLerp(from, to, stage));
}

void OfflineProgressionWindow::ShowPace(const Mission& mission) {
    const float pace = OfflineProgressionManager::GetOfflinePaceForTimestamp(TimerUtility::CurrentTime(), mission);
    const bool plain = pace == GameVars::offlineProgressPace();
    detailsText->gameObject().SetActive(plain);
    detailsTextSpeedup->gameObject().SetActive(!plain);
    (plain ? detailsText : detailsTextSpeedup)
        ->SetText(Locale::GetString(plain ? "String_offline_wave_frequency" : "String_offline_wave_frequency_stroke",
                                    Format("{0:0.#}", pace)));
}

void OfflineProgressionWindow::Hide() {
    EventListeners::instance()->RemoveBackButtonListener({this, &OfflineProgressionWindow::Hide});
    closeArea->SetActive(false);
    tooltip->gameObject().SetActive(false);
    MapManager::instance()->EnableControls();
}
