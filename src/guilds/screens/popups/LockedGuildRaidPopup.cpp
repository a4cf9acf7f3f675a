/*
 * Fills the popup for a locked feature, choosing the guild or the raid texts by one flag, while
 * the mission to finish comes from RaidLockedMission in both cases.
 */
#include "guilds/screens/popups/LockedGuildRaidPopup.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "guilds/GuildsRaidsManager.h"

REGISTER_COMPONENT(LockedGuildRaidPopup)

void LockedGuildRaidPopup::SetupPopup(bool isGuild) {
    titleText->SetText(Locale::GetString(isGuild ? "String_Guild" : "String_GuildRaids"));
    descriptionText->SetText(
        Locale::GetString(isGuild ? "String_LockedGuildDescription" : "String_LockedRaidDescription"));
    completeCityText->SetText(Locale::GetString("String_Finish", GuildsRaidsManager::instance()->RaidLockedMission()));
}
