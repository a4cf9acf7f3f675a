#include "missions/screens/MissionActions.h"

#include "battle/driver/LevelManager.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/screens/picker/MineHeroSelectionScreen.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "missions/map/MapMenu.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "online/session/OnlineManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"

namespace MissionActions {

bool RequireServerTime() {
    if (OnlineManager::instance()->IsCurrentTimeValid()) return true;
    PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
    return false;
}

bool RequireServerTimeFor(const Mission& mission) {
    return mission.gameMode() == GameMode::Story || RequireServerTime();
}

void PickSquad(const Mission& mission) {
    HeroesManager::instance()->RefreshHeroMissionStatus();
    HeroSelectionScreen::instance()->ShowContent(mission.missionId());
}

void PickSquad(const MiningMission& mine) {
    HeroesManager::instance()->RefreshHeroMissionStatus();
    MineHeroSelectionScreen::instance()->ShowContent(mine.missionId);
}

void CloseWayInto(const Mission& mission) {
    const Ref<BigPopup_MissionDetails> details = BigPopup_MissionDetails::instance();
    if (details && details->IsOf(mission)) details->DisableObject();
    const Ref<HeroSelectionScreen> picker = HeroSelectionScreen::instance();
    if (picker && picker->missionId == mission.missionId()) picker->HideContent();
}

void EnterBattle(const std::string& missionId) {
    LevelManager::instance()->StartMission(missionId);
    MapManager::instance()->HideMap();
}

void ShowBarsOfMap(bool shown) {
    MapMenu::instance()->gameObject().SetActive(shown);
    BottomContentMenu::instance()->gameObject().SetActive(shown);
    // Badges start hidden each time they are enabled.
    if (shown) MapMenu::instance()->Refresh();
}

bool MayKeepRefreshing() {
    return FTUEManager::instance()->ftueProgess().ValueOr(FtueType::HeroSummonTutorial) >= FTUE_Step::endSummonTutorial;
}

std::optional<std::string> RestrictionText(const Mission& mission) {
    using enum Mission::MissionRestriction;
    switch (mission.RestrictionStatus()) {
        case eTimeInvalid: return Utf8::ToUpper(Locale::GetString("String_not_available_offline"));
        case eNotStarted: {
            const TimeSpan wait = mission.recurrence().StartDate() - TimerUtility::CurrentTime();
            const std::string time = TimerUtility::FormatSeconds(wait.ticks() / TimeSpan::kTicksPerSecond, false);
            return Utf8::ToUpper(Locale::GetString("String_available_in", time));
        }
        case eLocked: {
            const Mission* prerequisite = MissionManager::FindMission(mission.missionLocked());
            return CompleteFirstText(prerequisite ? prerequisite->LocalizedTitle() : "");
        }
        case eTobNodeLocked: return Utf8::ToUpper(Locale::GetString("String_Finish_previous_node"));
        default: return std::nullopt;
    }
}

std::string CompleteFirstText(std::string_view prerequisiteName) {
    return fmt::format("{} {}", Utf8::ToUpper(Locale::GetString("String_complete")), prerequisiteName);
}

std::string CompleteFirstText(const MiningMission& mine) {
    const Mission* prerequisite = MissionManager::FindMission(mine.missionLocked);
    return CompleteFirstText(prerequisite ? prerequisite->LocalizedLocation() : "");
}

void ShowPortraits(const List<Ref<Image>>& slots, const List<std::string>& heroIds) {
    for (int i = 0; i < slots.count(); ++i) {
        slots[i]->gameObject().SetActive(i < heroIds.count());
        if (i < heroIds.count()) slots[i]->SetSprite(SpriteManager::instance()->GetHeroItemSprite(heroIds[i]));
    }
}

}  // namespace MissionActions
