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
#include "guilds/screens/boards/ContestEntrances.h"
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

// These give what an announcement's button would lead to now, or null. It may wait in the queue until the run is over
// or the player has left the guild.

Ref<CruxManager> RunningTournament() {
    const bool isOpen = CruxManager::exists() && CruxManager::instance()->IsCruxUnlocked() &&
                        CruxManager::instance()->HasValidTournamentAndValidTime();
    return isOpen ? CruxManager::instance() : nullptr;
}

Ref<TowerManagerGeneric> RunningTower(GameMode mode) {
    const Ref<TowerManagerGeneric> tower = TowersManager::instance()->GetTowerManager(mode);
    return tower->State() == TowerState::Active && tower->IsUnlocked() ? tower : nullptr;
}

std::shared_ptr<RaidInstance> StartedRaid() {
    const auto raids = RaidManager::StartedRaids();
    return IsGuildMember() && !raids.empty() ? raids.front() : nullptr;
}

std::shared_ptr<DonationModel> DonationRun() {
    if (!CanDonate()) return nullptr;
    const auto& runs = DonationsContent::instance()->GetActiveModels();
    return runs.empty() ? nullptr : runs.begin()->second;
}

std::shared_ptr<GuildContestModel> GuildContest() {
    const bool isOpen = CanDonate() && !GuildsRaidsManager::instance()->IsMissionLocked();
    return isOpen ? GuildContenstContentManager::FirstActiveContest() : nullptr;
}

void OpenAnnouncedTower(GameMode mode) {
    if (RunningTower(mode)) TowersManager::instance()->GetTowerMenuGeneric(mode)->ShowContent();
}

void OpenDonations() {
    BottomContentMenu::instance()->ShowGuild();
    if (GuildsMenu::exists() && GuildsMenu::instance()->IsContentActive())
        GuildsMenu::instance()->OpenMenu(GuildsMenuType::Donations);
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
    co_await Until(RunningTournament);
    co_await AnnounceOnce(NewEventStartedType::CRUX, RunningTournament);
}

Routine NewEventsPopupManager::CheckForTowersEvent() {
    co_await Until([] { return TowersManager::exists() && OnlineManager::instance()->IsCurrentTimeValid(); });
    for (const NewEventStartedType kind : {NewEventStartedType::TOB, NewEventStartedType::TOD})
        co_await AnnounceOnce(kind, [kind] { return RunningTower(AnnouncedTower(kind)); });
}

Routine NewEventsPopupManager::CheckForRaidEvent() {
    co_await Until([] { return IsGuildMember() && HasRaidController(); });
    co_await AnnounceOnce(NewEventStartedType::StartRaid, StartedRaid);
}

Routine NewEventsPopupManager::CheckForDonationsLeaderboardEvent() {
    co_await Until(CanDonate);
    co_await AnnounceOnce(NewEventStartedType::DonationsLeaderboard, DonationRun);
}

Routine NewEventsPopupManager::CheckForRaidLeaderboardEvent() {
    co_await Until(GuildContest);
    co_await AnnounceOnce(NewEventStartedType::RaidLeaderboard, GuildContest);
}

template <class FindRun>
Routine NewEventsPopupManager::AnnounceOnce(NewEventStartedType kind, FindRun findRun) {
    const auto isNews = [findRun] {
        const auto run = findRun();
        return run && !run->EventPopupShowed();
    };
    if (!isNews() || !pendingDictionary.Add(kind)) co_return;
    // Its button opens a screen of the map, which must not come up over a battle.
    co_await Until([] { return QueuePopupManager::exists() && MapManager::instance()->IsContentActive(); });
    QueuePopupManager::instance()->AddPopup({this,
                                             [this, kind, findRun, isNews] {
                                                 pendingDictionary.Remove(kind);
                                                 // The player may have found it meanwhile.
                                                 if (!isNews()) return QueuePopupManager::instance()->ShowPopup();
                                                 findRun()->SetEventPopupShowed(true);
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
        case RaidLeaderboard: return ShowNewContest();
    }
}
