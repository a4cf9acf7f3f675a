// What a mission is called on the map, in its popups and in notifications.

#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/text/Utf8.h"
#include "liveops/towers/TowersManager.h"
#include "missions/model/Mission.h"

namespace {

std::string TowerTitle(GameMode tower) {
    return Locale::GetString(TowersManager::instance()->GetTowerTitle(tower));
}

std::string OwnName(const Mission& mission) {
    return Locale::GetString("String_" + mission.missionId());
}

}  // namespace

std::string BaseMission::PlaceName(std::string_view location) {
    const std::string key = "Place_" + Strings::Replace(location, " ", "");
    return Locale::StringExists(key) ? Locale::GetString(key) : std::string(location);
}

std::string Mission::LocalizedLocation() const {
    if (IsEvent()) return Utf8::ToUpper(Locale::GetString("String_daily")) + ": " + OwnName(*this);
    if (IsInTower()) return TowerTitle(gameMode());
    if (gameMode() == GameMode::Raid) return Locale::GetString("String_GuildRaid");
    return subSet() == SubSet::Seasonal ? OwnName(*this) : PlaceName(location());
}

std::string Mission::LocalizedTitle() const {
    switch (gameMode()) {
        case GameMode::Crux: return Locale::GetString("String_Crux_Crux_Contest");
        case GameMode::ToB:
        case GameMode::ToD:
        case GameMode::Raid: return Locale::GetString(missionId());
        case GameMode::Raid_Entry: return Locale::GetString("String_Raids");
        case GameMode::ToB_Entry:
        case GameMode::ToD_Entry: {
            const GameMode tower = gameMode() == GameMode::ToB_Entry ? GameMode::ToB : GameMode::ToD;
            const std::string title = TowersManager::exists() ? TowerTitle(tower) : "";
            return title.empty() ? LocalizedLocation() : title;
        }
        default: return LocalizedLocation();
    }
}

std::string Mission::NotificationTitle(std::string_view nodeKey, std::string_view cityKey) const {
    const bool isNode = IsInTower() || gameMode() == GameMode::Raid;
    return isNode ? Locale::GetString(nodeKey, LocalizedLocation()) : Locale::GetString(cityKey, LocalizedTitle());
}

std::string Mission::NotificationSuccessTitle() const {
    return NotificationTitle("String_tob_mission_completed_pn_title", "String_mission_completed_pn_title");
}

std::string Mission::NotificationBlockedTitle() const {
    return NotificationTitle("String_tob_mission_blocked_pn_title", "String_mission_blocked_pn_title");
}

std::string Mission::NotificationSuccessDescription() const {
    return Locale::GetString("String_mission_completed_pn_descr");
}

std::string Mission::NotificationBlockedDescription() const {
    return Locale::GetString("String_mission_blocked_pn_descr");
}
