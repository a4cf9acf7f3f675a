/*
 * Fills and shows the panel that presents a game mode. The type selects a layout and an entry
 * mission, and MissionManager then tells which mission, if any, still locks that entry.
 */
#include "home/PreviewGameModeInfo.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(PreviewGameModeInfo)
REGISTER_ACTIONS(PreviewGameModeInfo, ShowContent, HideContent)

void PreviewGameModeInfo::ShowContent(ModeType type) {
    // Both towers share one layout; only Crux has its own.
    const GameModeInfoLayout& layout = type == ModeType::eCrux ? cruxLayout : tobLayout;
    imageRef->SetSprite(layout.icon);
    subtitleRef->SetText(Locale::GetString(layout.subtitleId));
    descriptionRef->SetText(Locale::GetString(layout.descriptionId));
    // Null when nothing locks the entry mission, and the button then reads OK instead of naming a
    // mission to finish.
    const Mission* unlocking = MissionManager::instance()->GetLockMission(EntryMissionOf(type));
    buttonTextRef->SetText(unlocking ? Locale::GetString("String_Finish", unlocking->LocalizedLocation())
                                     : Locale::GetString("String_ok"));
    content->SetActive(true);
}

std::string PreviewGameModeInfo::EntryMissionOf(ModeType type) {
    if (type == ModeType::eCrux) return CruxManager::FakeCruxMissionId;
    return TowersManager::instance()
        ->GetTowerManager(type == ModeType::eTob ? GameMode::ToB : GameMode::ToD)
        ->FakeTowerMapEntryMissionId();
}
