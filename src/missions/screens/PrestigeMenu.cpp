#include "missions/screens/PrestigeMenu.h"

#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/RaidGraphMenu.h"
#include "guilds/raids/client/RaidManager.h"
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
    NotificationCenter::AddObserver({this, &PrestigeMenu::MissionFinished}, "MissionFinished");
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
        StartRoutine(BailOutOfRaid());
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
    const std::shared_ptr<RaidInstance> raid = hub->RaidInstance_();
    // A raid that has ended has no node left to release.
    if (!raid) {
        PrestigeManager::instance()->ExecutePrestige();
        co_return HideContent();
    }

    MissionManager::CurrentMission()->GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    const Ref<BlockingGuildPopup> waiting = hub->ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    const RaidServerEndpoints::ErrorCode outcome = co_await raid->BailNode();
    if (outcome == RaidServerEndpoints::ErrorCode::NoError) {
        if (waiting) waiting->DisableObject();
        PrestigeManager::instance()->ExecutePrestige();
        RaidGraphMenu::instance()->checkForDataConsistency = false;
        RaidGraphMenu::instance()->ShowContent();
    } else {
        hub->ShowBlockingPopup(static_cast<BlockinPopupReason>(outcome));
    }
    HideContent();
}
