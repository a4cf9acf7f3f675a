#include "guilds/screens/home/GuildsHomeSubmenu.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/TextInput.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/GuildViews.h"
#include "guilds/screens/home/GuildsJoinItem.h"
#include "guilds/screens/home/MemberRows.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(HeaderHomeSubmenu)
REGISTER_ACTIONS(HeaderHomeSubmenu, SearchGuild)
REGISTER_COMPONENT(GuildsHomeSubmenu)
REGISTER_ACTIONS(GuildsHomeSubmenu, CreateGuild, SearchGuild, CloseSearchGuild)

void HeaderHomeSubmenu::OnCreate() {
    searchInputField->onSubmit.Add({this, [this](const std::string&) { SearchGuild(); }});
}

void HeaderHomeSubmenu::SetupHeader(const Guild* guildInfo) {
    ShowOnly(guildInfo ? inGuildHolder : notInGuildHolder);
    gameObject().SetActive(true);
    if (!guildInfo) return infoText->SetText(Locale::GetString("String_RecommendedGuilds"));
    inGuildDescription->SetText(guildInfo->info.description);
    GuildViews::ShowEmblem(*guildFrameImage, *guildAvatarImage, guildInfo->info);
    infoText->SetText(Locale::GetString("String_Members") + ": " +
                      GuildViews::MembersOutOfCapacity(guildInfo->members.count()));
}

void HeaderHomeSubmenu::ActivateSearch() {
    ShowOnly(searchHolder);
    searchInputField->SetText("");
}

void HeaderHomeSubmenu::SearchGuild() {
    GuildsRaidsManager::instance()->SearchGuilds(searchInputField->text());
}

void HeaderHomeSubmenu::ShowOnly(const GameObject* holder) {
    for (GameObject* each : {inGuildHolder, notInGuildHolder, searchHolder}) each->SetActive(each == holder);
    infoText->gameObject().SetActive(!searchHolder->activeSelf());
}

void GuildsHomeSubmenu::ShowContent() {
    GuildManager::Callbacks::OnGuildRefreshed.RegisterOnce(this, &GuildsHomeSubmenu::RefreshMemberList);
    GuildManager::Callbacks::OnGuildSearchChanged.RegisterOnce(this, &GuildsHomeSubmenu::RefreshGuildsList);
    searchActive = false;
    ClearGuildsHolder();
    GuildsSubmenuGeneric::ShowContent();
    // Until the player's guild is known, an invitation would look as if it had thrown them out.
    header->gameObject().SetActive(false);
    guildsMemberActions->HideActionsPopup();
    GuildsRaidsManager::instance()->PopulateHomeSubmenuContent();
}

void GuildsHomeSubmenu::HideContent() {
    GuildManager::Callbacks::OnGuildRefreshed.Unregister(this, &GuildsHomeSubmenu::RefreshMemberList);
    GuildManager::Callbacks::OnGuildSearchChanged.Unregister(this, &GuildsHomeSubmenu::RefreshGuildsList);
    GuildsSubmenuGeneric::HideContent();
}

void GuildsHomeSubmenu::ClearGuildsHolder() {
    for (GameObject* part : scrollRect->content()->gameObject().children()) part->SetActive(false);
    createGuildItem->SetActive(false);
}

void GuildsHomeSubmenu::RefreshMemberList() {
    const std::shared_ptr<Guild> guild = OnlineManager::GuildApi()->LatestGuild();
    if (!guild || !GuildsRaidsManager::instance()->PlayerStillInGuild()) return;
    header->SetupHeader(guild.get());
    const List<MemberInfo> members = GuildViews::MembersInOrder(*guild);
    FillRewardRows<GuildsMemberItem>(*itemsContentHolder, *guildMemberItemObject, members.count(),
                                     [&](GuildsMemberItem& row, int i) {
                                         row.gameObject().SetName(fmt::format("Member_{}", i));
                                         row.SetupItem(members[i], {this, &GuildsHomeSubmenu::ShowActionPopup});
                                     });
    SetGuildApplicationMember(guild->requests);
    guildsMemberActions->HideIfOutdated();
    scrollRect->SetVerticalPosition(1);
}

void GuildsHomeSubmenu::SetGuildApplicationMember(const List<PendingMember>& requests) {
    const int count = OnlineManager::GuildApi()->OwnRank() == MemberRankEnum::Member ? 0 : requests.count();
    FillRewardRows<GuildMemberApplyItem>(*applicationsHolder, *guildMemberApplyItemObject, count,
                                         [&](GuildMemberApplyItem& row, int i) {
                                             row.gameObject().SetName(fmt::format("Application_{}", i));
                                             row.SetupItem(requests[i]);
                                         });
    applicationsHolder->SetActive(count > 0);
}

void GuildsHomeSubmenu::ShowActionPopup(const MemberInfo& info, Vec3 position) {
    if (info.level < OnlineManager::GuildApi()->OwnRank()) guildsMemberActions->ShowActionsPopup(info, position);
}

void GuildsHomeSubmenu::RefreshGuildsList() {
    const GuildManager& client = *OnlineManager::GuildApi();
    // An application was accepted while the search was on its way.
    if (client.IsMember()) return;
    if (!searchActive) header->SetupHeader(nullptr);
    ClearGuildsHolder();
    const auto& guilds = client.LatestGuildSearch();
    if (!guilds) return;
    FillRewardRows<GuildsJoinItem>(*itemsNotInGuildContentHolder, *guildJoinItemObject, guilds->count(),
                                   [&](GuildsJoinItem& row, int i) {
                                       row.gameObject().SetName(fmt::format("Guild_{}", i));
                                       row.SetupItem((*guilds)[i]);
                                   });
    nothingFoundText->SetActive(guilds->empty());
    createGuildItem->SetActive(true);
    scrollRect->SetVerticalPosition(1);
}

void GuildsHomeSubmenu::CreateGuild() {
    GuildsRaidsManager::instance()->CreateEditGuild(nullptr);
}

void GuildsHomeSubmenu::SearchGuild() {
    searchActive = true;
    ClearGuildsHolder();
    header->ActivateSearch();
}

void GuildsHomeSubmenu::CloseSearchGuild() {
    searchActive = false;
    GuildsRaidsManager::instance()->FindRecomendedGuild(OnlineManager::GetLocaleCountry());
}
