#include "guilds/GuildsRaidsManager.h"

#include "engine/ui/Canvas.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/popups/LockedGuildRaidPopup.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/MapIsClear.h"
#include "ui/menus/GenericInterfaceController.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(GuildsRaidsManager)

namespace {

constexpr int kStatusesWithGuilds = 0xDB;

// The tab bar and the map read the gate when they are built, which may have been before the server first answered.
void RefreshLayout() {
    if (BottomContentMenu::exists()) BottomContentMenu::instance()->RefreshButtonsContent();
    if (MapManager::exists() && MapIsClear() && MissionManager::instance()->IsMissionFinished(MissionId::FTUE))
        MapManager::instance()->ShowMap();
}

}  // namespace

GuildManager& GuildsRaidsManager::Client() {
    return *OnlineManager::GuildApi();
}

void GuildsRaidsManager::OnCreate() {
    LoomSingleton::OnCreate();
    StartRoutine(OpenGate());
}

void GuildsRaidsManager::OnStart() {
    StartRoutine(ListenToClient());
    StartRaids();
}

Routine GuildsRaidsManager::OpenGate() {
    co_await Until([] { return OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid(); });
    blockGuildsAndRaids = PlayerStatus();
    AnalyticsManager::instance()->SendPlayerStatusFlag(blockGuildsAndRaids);
    RefreshLayout();
}

// The game scene brings the profile and the missions, which the chat's rows and the badges read.
Routine GuildsRaidsManager::ListenToClient() {
    co_await Until([] {
        return MapManager::exists() && OnlineManager::GuildApi() && Client().IsInitialized() &&
               !Client().IsRetrieveGuildStateRunning();
    });
    GuildManager::Callbacks::OnGuildChatJoined.Register(this, &GuildsRaidsManager::OnGuildChatJoined);
    GuildManager::Callbacks::OnGuildRefreshed.Register(this, &GuildsRaidsManager::RemeasureChat);
    GuildManager::Callbacks::OnGuildRefreshed.Register(this, &GuildsRaidsManager::CheckNotificationForHome);
    if (Client().IsGuildChatAvailable()) OnGuildChatJoined();
    CheckNotificationForHome();
    AnalyticsManager::instance()->UpdateUserGuildId(Client().LatestGuildId());
    co_await WatchDonations();
}

void GuildsRaidsManager::CheckNotificationForHome() {
    const Guild* guild = Client().LatestGuild().get();
    const bool hasApplicants = guild && !guild->requests.empty() && Client().OwnRank() > MemberRankEnum::Member;
    somethingToClaimHome = !IsMissionLocked() && (!Client().IsMember() || hasApplicants);
}

bool GuildsRaidsManager::PlayerStatus() {
    return (OnlineManager::PlayerStatus() & kStatusesWithGuilds) == 0;
}

bool GuildsRaidsManager::IsMissionLocked() const {
    return MissionManager::instance()->IsMissionLocked(lockedMission);
}

bool GuildsRaidsManager::IsLeftSideIconLocked() const {
    return MissionManager::instance()->IsMissionLocked(leftSideIconLockedMission);
}

std::string GuildsRaidsManager::RaidLockedMission() const {
    return MissionManager::instance()->GetLockMission(lockedMission)->LocalizedLocation();
}

IGenericInterface* GuildsRaidsManager::InstantiateInterface(const GameObject& screenTemplate,
                                                            GuildsRaidsInterface type) {
    const GameObject& tabBar = BottomContentMenu::instance()->gameObject();
    const Ref<GameObject> screen = Instantiate(screenTemplate, tabBar.parent());
    // The guild's menu leaves the tab bar in view, and the contest's board opens over any other screen.
    if (type == GuildsRaidsInterface::GuildsMenu) {
        screen->SetSiblingIndex(tabBar.siblingIndex());
    } else if (type != GuildsRaidsInterface::GuildsLeaderboard) {
        screen->SetSiblingIndex(tabBar.siblingIndex() + 1);
    }
    return interfaceInstances[type] = screen->FindComponent<IGenericInterface>();
}

void GuildsRaidsManager::ShowContentInterface(GuildsRaidsInterface type) {
    if (blockGuildsAndRaids) HideAllContentInterfaces();
    const auto listed = std::ranges::find(interfaceObjectList, type, &InterfaceStruct::type);
    if (interfaceInstances.Contains(type)) {
        interfaceInstances.At(type)->ShowContent();
    } else if (listed != interfaceObjectList.end()) {
        InstantiateInterface(*listed->obj, type)->ShowContent();
    }
}

void GuildsRaidsManager::HideContentInterface(GuildsRaidsInterface type) {
    if (interfaceInstances.Contains(type)) interfaceInstances.At(type)->HideContent();
}

void GuildsRaidsManager::HideAllContentInterfaces() {
    for (const auto& [type, screen] : interfaceInstances) screen->HideContent();
}

bool GuildsRaidsManager::IsContentActive(GuildsRaidsInterface type) const {
    return interfaceInstances.Contains(type) && interfaceInstances.At(type)->IsContentActive();
}

Ref<BlockingGuildPopup> GuildsRaidsManager::ShowBlockingPopup(BlockinPopupReason reason, Callback function) {
    if (!blockingPopup || blockingPopup->isClosed())
        blockingPopup = PopupReferences::instance()->Open<BlockingGuildPopup>(blockingPopupObject);
    blockingPopup->SetupPopup(reason, std::move(function));
    return blockingPopup;
}

bool GuildsRaidsManager::FinishWaiting(BlockinPopupReason outcome) {
    const bool succeeded = outcome == BlockinPopupReason::NoError;
    // Whoever could not save has told the player why.
    if (!succeeded && outcome != BlockinPopupReason::NotSaved) {
        ShowBlockingPopup(outcome);
        return false;
    }
    // Another flow may have closed it, or put its own failure there.
    if (blockingPopup && blockingPopup->IsWaiting()) blockingPopup->DisableObject();
    return succeeded;
}

void GuildsRaidsManager::FetchInbox() {
    StartTask(OnlineManager::instance()->news().GvOnlineApiCall());
}

void GuildsRaidsManager::ShowLockedRaidPopup(bool isGuild) {
    PopupReferences::instance()->Open<LockedGuildRaidPopup>(lockedRaidPopup)->SetupPopup(isGuild);
}
