#include "missions/screens/PrestigeMenu.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/screens/graph/RaidGraphMenu.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/model/MissionManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(PrestigeMenu)
REGISTER_ACTIONS(PrestigeMenu, HideContent)

namespace {

bool HasRunToReport(GameMode mode) {
    using enum GameMode;
    return mode == Story || mode == Event || mode == Crux || mode == ToB || mode == ToD || mode == Raid;
}

}  // namespace

void PrestigeMenu::OnCreate() {
    if (exists() && instance().get() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
}

void PrestigeMenu::ShowContent() {
    const Mission* mission = MissionManager::CurrentMission();
    if (visible_ || !mission) return;
    EventListeners::instance()->RegisterBackButtonListener({this, &PrestigeMenu::HideContent});
    black->SetActive(true);
    prestigeButton->SetActionCallback({this, &PrestigeMenu::Prestige});
    prestigeButton->SetButtonText(Locale::GetString("String_Yes"));
    if (HasRunToReport(mission->gameMode())) {
        SetupForEvent();
        eventContent->SetActive(true);
    }
    visible_ = true;
}

void PrestigeMenu::HideContent() {
    eventContent->SetActive(false);
    prestigeButton->SetActionCallback({});
    black->SetActive(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &PrestigeMenu::HideContent});
    visible_ = false;
}

void PrestigeMenu::Prestige() {
    const Mission* mission = MissionManager::CurrentMission();
    if (mission && mission->gameMode() == GameMode::Raid) {
        retreat = StartRoutine(BailOutOfRaid());
        return;
    }
    PrestigeManager::instance()->ExecutePrestige();
    HideContent();
}

void PrestigeMenu::SetupForEvent() {
    const Mission& mission = *MissionManager::CurrentMission();
    const TimeSpan played = std::max(TimerUtility::CurrentTime() - mission.startTime(), TimeSpan());
    stageReachedText->SetText(
        fmt::format("{} : {}", Locale::GetString("String_Stage_Reached"), mission.currentLevel()));
    timePlayedText->SetText(
        Locale::GetString("String_Time_Played") + " : " +
        Locale::GetString("String_time_played_span", played.days(), played.hours(), played.minutes()));
}

Routine PrestigeMenu::BailOutOfRaid() {
    const Ref<GuildsRaidsManager> hub = GuildsRaidsManager::instance();
    const std::shared_ptr<Mission> mission = MissionManager::instance()->currentMission;
    mission->GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    const bool released = co_await hub->BailRaidNode(mission->missionId());
    // The raid may have ended meanwhile, and taken the battle with it.
    if (released && MissionManager::instance()->currentMission == mission) {
        PrestigeManager::instance()->ExecutePrestige();
        if (RaidGraphMenu::exists()) RaidGraphMenu::instance()->checkForDataConsistency = false;
        hub->OpenRaidGraphDirectly();
    }
    HideContent();
}
