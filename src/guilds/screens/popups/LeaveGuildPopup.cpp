/*
 * Words the question before leaving a guild; a yes closes the popup first and then has
 * GuildsRaidsManager leave, while a no just closes it.
 */
#include "guilds/screens/popups/LeaveGuildPopup.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "guilds/GuildsRaidsManager.h"

REGISTER_COMPONENT(LeaveGuildPopup)
REGISTER_ACTIONS(LeaveGuildPopup, YesAction, NoAction)

void LeaveGuildPopup::SetupPopup() {
    titleText->SetText(Locale::GetString("String_LeaveGuild") + "?");
    descriptionText->SetText(Locale::GetString("String_AreYouSureYouWantToLeave"));
}

void LeaveGuildPopup::YesAction() {
    DisableObject();
    GuildsRaidsManager::instance()->LeaveGuild();
}
