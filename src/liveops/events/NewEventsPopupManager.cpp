#include "liveops/events/NewEventsPopupManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/ui/Canvas.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/contests/GuildContenstContentManager.h"
#include "guilds/donations/DonationsContent.h"
#include "guilds/raids/client/RaidManager.h"
#include "guilds/screens/GuildsMenu.h"
#include "home/BottomContentMenu.h"
#include "liveops/events/screens/NewEventPopup.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"

REGISTER_COMPONENT(NewEventsPopupManager)

namespace {

struct Announcement {
    int priority;
    // Empty for a tower, whose run has a title of its own.
    std::string_view titleKey;
    std::string_view descriptionKey;
};

const Announcement& AnnouncementOf(NewEventStartedType kind) {
    using enum NewEventStartedType;
    static const OrderedMap<NewEventStartedType, Announcement> kAnnouncements{
        {CRUX, {50, "String_Goal_Mission_CruX", "String_NewEventCRUX_Description"}},
        {TOB, {40, "", "String_NewEventTOB_Description"}},
        {TOD, {40, "", "String_NewEventTOD_Description"}},
        {StartRaid, {30, "String_Raids", "String_NewEventRaidStarted_Description"}},
        {DonationsLeaderboard,
         {20, "String_Donation_Leaderboard_title", "String_NewEventDonationLeaderboard_Description"}},
        {RaidLeaderboard, {10, "String_GuildLeaderboardEvents", "String_NewEventRaidLeaderboard_Description"}}};
    return kAnnouncements.At(kind);
}

GameMode AnnouncedTower(NewEventStartedType kind) {
    return kind == NewEventStartedType::TOB ? GameMode::ToB : GameMode::ToD;
}

bool IsGuildMember() {
    const GuildManager* guild = OnlineManager::GuildApi();
    return guild && guild->MembershipState() == GuildMembershipStateEnum::Active;
}

bool CanDonate() {
    return OnlineManager::instance()->IsCurrentTimeValid() && IsGuildMember() &&
           GuildsRaidsManager::instance()->CanAccessDonationsMenu();
}

bool HasRaidController() {
    return RaidManager::exists() && RaidManager::instance()->raidController;
}

void OpenAnnouncedTower(GameMode mode) {
    const TowersManager& towers = *TowersManager::instance();
    if (towers.GetTowerManager(mode)->State() == TowerState::Active) towers.GetTowerMenuGeneric(mode)->ShowContent();
}

void OpenDonations() {
    BottomContentMenu::instance()->ShowGuild();
    if (GuildsMenu::exists() && GuildsMenu::instance()->IsContentActive())
        GuildsMenu::instance()->OpenMenu(GuildsMenuType::Donations);
}

void OpenGuildLeaderboards() {
    GuildsRaidsManager::instance()->ShowContentInterface(GuildsRaidsInterface::GuildsLeaderboard);
}

}  // namespace

void NewEventsPopupManager::OnStart() {
    using enum NewEventStartedType;
    for (const NewEventStartedType kind : {CRUX, TOB, StartRaid, DonationsLeaderboard, RaidLeaderboard})
        PreparePopup(kind);
    EventStarted.Add(this, &NewEventsPopupManager::PreparePopup);
    StartRoutine(AddRaidDataChangedEvent());
}

void NewEventsPopupManager::OnDisable() {
    EventStarted.Remove(this, &NewEventsPopupManager::PreparePopup);
    if (HasRaidController()) {
        RaidManager::instance()->raidController->OnRaidsDataChangedDelegate.Unregister(
            this, &NewEventsPopupManager::RequestRaidsUpdate);
    }
}

Routine NewEventsPopupManager::AddRaidDataChangedEvent() {
    co_await Until(HasRaidController);
    RaidManager::instance()->raidController->OnRaidsDataChangedDelegate.Register(
        this, &NewEventsPopupManager::RequestRaidsUpdate);
}

void NewEventsPopupManager::PreparePopup(NewEventStartedType kind) {
    using enum NewEventStartedType;
    switch (kind) {
        case CRUX: StartRoutine(CheckForCRUXEvent()); break;
        case TOB:
        case TOD: StartRoutine(CheckForTowersEvent()); break;
        case StartRaid: StartRoutine(CheckForRaidEvent()); break;
        case DonationsLeaderboard: StartRoutine(CheckForDonationsLeaderboardEvent()); break;
        case RaidLeaderboard: StartRoutine(CheckForRaidLeaderboardEvent()); break;
    }
}

Routine NewEventsPopupManager::CheckForCRUXEvent() {
    co_await Until([] {
        return CruxManager::exists() && CruxManager::instance()->IsCruxUnlocked() &&
               CruxManager::instance()->HasValidTournamentAndValidTime();
    });
    co_await AnnounceOnce(NewEventStartedType::CRUX, CruxManager::instance());
}

Routine NewEventsPopupManager::CheckForTowersEvent() {
    co_await Until([] { return TowersManager::exists() && OnlineManager::instance()->IsCurrentTimeValid(); });
    for (const NewEventStartedType kind : {NewEventStartedType::TOB, NewEventStartedType::TOD}) {
        const Ref<TowerManagerGeneric> tower = TowersManager::instance()->GetTowerManager(AnnouncedTower(kind));
        if (tower->State() == TowerState::Active && tower->IsUnlocked()) co_await AnnounceOnce(kind, tower);
    }
}

Routine NewEventsPopupManager::CheckForRaidEvent() {
    co_await Until([] { return IsGuildMember() && HasRaidController(); });
    const auto raids = RaidManager::StartedRaids();
    if (!raids.empty()) co_await AnnounceOnce(NewEventStartedType::StartRaid, raids.front());
}

Routine NewEventsPopupManager::CheckForDonationsLeaderboardEvent() {
    co_await Until(CanDonate);
    const auto& runs = DonationsContent::instance()->GetActiveModels();
    if (!runs.empty()) co_await AnnounceOnce(NewEventStartedType::DonationsLeaderboard, runs.begin()->second);
}

Routine NewEventsPopupManager::CheckForRaidLeaderboardEvent() {
    co_await Until([] {
        return CanDonate() && !GuildsRaidsManager::instance()->IsMissionLocked() &&
               GuildContenstContentManager::FirstActiveContest();
    });
    co_await AnnounceOnce(NewEventStartedType::RaidLeaderboard, GuildContenstContentManager::FirstActiveContest());
}

template <class Run>
Routine NewEventsPopupManager::AnnounceOnce(NewEventStartedType kind, Run run) {
    if (run->EventPopupShowed() || !pendingDictionary.Add(kind)) co_return;
    // Its button opens a screen of the map, which must not come up over a battle.
    co_await Until([] { return QueuePopupManager::exists() && MapManager::instance()->IsContentActive(); });
    QueuePopupManager::instance()->AddPopup({this,
                                             [this, kind, run] {
                                                 pendingDictionary.Remove(kind);
                                                 // The player may have found it meanwhile.
                                                 if (run->EventPopupShowed())
                                                     return QueuePopupManager::instance()->ShowPopup();
                                                 run->SetEventPopupShowed(true);
                                                 ShowPopup(kind);
                                             }},
                                            AnnouncementOf(kind).priority);
}

void NewEventsPopupManager::ShowPopup(NewEventStartedType kind) {
    PopupReferences::instance()
        ->Open<NewEventPopup>(popupTemplate)
        ->SetupPopup(kind, TakeMeThereAction, GetTitle(kind), GetDescription(kind), GetSprite(kind));
}

std::string NewEventsPopupManager::GetTitle(NewEventStartedType kind) {
    const std::string_view key = AnnouncementOf(kind).titleKey;
    return key.empty() ? Locale::GetString(TowersManager::instance()->GetTowerTitle(AnnouncedTower(kind)))
                       : Locale::GetString(key);
}

std::string NewEventsPopupManager::GetDescription(NewEventStartedType kind) {
    return Locale::GetString(AnnouncementOf(kind).descriptionKey);
}

const Sprite* NewEventsPopupManager::GetSprite(NewEventStartedType kind) const {
    const auto entry = std::ranges::find(popupSprite, kind, &PopupSprite::type);
    return entry == popupSprite.end() ? nullptr : entry->spriteImg;
}

void NewEventsPopupManager::TakeMeThereAction(NewEventStartedType kind) {
    using enum NewEventStartedType;
    switch (kind) {
        case CRUX: return GlobalCallbacks::OnShowCruxMenu.NotifyAction();
        case TOB:
        case TOD: return OpenAnnouncedTower(AnnouncedTower(kind));
        case StartRaid: return GuildsRaidsManager::instance()->OpenRaidsMenu();
        case DonationsLeaderboard: return OpenDonations();
        case RaidLeaderboard: return OpenGuildLeaderboards();
    }
}
