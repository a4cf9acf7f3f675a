// The way in to raids, their start and their end, and the badge.
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "guilds/raids/model/RaidContentManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/notifications/LocalNotificationsManager.h"
#include "ui/popups/QueuePopupManager.h"

namespace {

constexpr int kEndPopupPriority = -1;
constexpr int kSecondsFromEndToNotification = 120;

bool IsActiveMember() {
    return OnlineManager::exists() && RaidManager::exists() && RaidManager::instance()->IsInGuild();
}

void TakeOutOfParty(HeroData& hero, List<std::string>& party, std::string_view message) {
    hero.SetAttachedToMission({});
    if (party.Remove(hero.id())) AnalyticsManager::instance()->SendDefensiveFlowEvent(message);
}

// Also credits the squad with what it has won, as the map's plates do for cities.
bool HasStalled(Mission& mission) {
    if (!mission.started() || mission.finished()) return false;
    const auto progress = mission.GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    return progress.levelCount >= MissionManager::instance()->GetMaxLevelCountOffline(mission);
}

// Whoever is in no team yet can join one.
bool HasFreeSeat(const RaidInstance& raid) {
    return std::ranges::any_of(raid.RaidRoomsList(), [&](const auto& room) {
        return room->playerStates().count() < raid.raidModel->playersPerBattlegroup;
    });
}

bool WaitsForPlayer(const RaidInstance& raid) {
    const RaidGraphModel& graph = raid.raidModel->graphModel;
    for (int index = 1; index <= graph.maxIndex(); ++index) {
        if (const MiningMission* run = graph.SupplyRunAt(index); run && run->IsWaitingForCollect()) return true;
        if (Mission* mission = graph.MissionAt(index); mission && HasStalled(*mission)) return true;
    }
    const PlayerGraphState* state = raid.OwnGraphState();
    return state && !state->active_in_node && !state->reachable_nodes.empty();
}

}  // namespace

void GuildsRaidsManager::StartRaids() {
    GlobalCallbacks::OnLocalNotificationsWillSchedule.Register(this, &GuildsRaidsManager::ScheduleRaidEndNotifications);
    StartRoutine(ListenToRaidController());
}

Routine GuildsRaidsManager::ListenToRaidController() {
    co_await Until([] { return RaidManager::exists() && RaidManager::instance()->raidController; });
    RaidController& controller = *RaidManager::instance()->raidController;
    controller.OnRaidInstanceWillBeRemoved.Register(this, &GuildsRaidsManager::PrepareEndPopup);
}

void GuildsRaidsManager::OpenRaidsMenu() {
    StartTask(EnterRaids());
}

Task<> GuildsRaidsManager::EnterRaids() {
    using enum BlockinPopupReason;
    const OnlineManager& online = *OnlineManager::instance();
    const RaidManager& raids = *RaidManager::instance();
    const auto areKnown = [] {
        return Client().IsInitialized() &&
               (RaidManager::instance()->IsRaidContentScheduled() || RaidContentManager::instance()->HasBuiltModels());
    };
    if (!online.IsCurrentTimeValid() || !OnlineManager::HasInternet()) {
        ShowBlockingPopup(CheckYourInternetConenction);
    } else if (IsMissionLocked()) {
        ShowLockedRaidPopup(false);
    } else if (online.AreGuildsFlaggedAsDisabled() || !raids.IsInValidState()) {
        ShowBlockingPopup(Maintenance);
    } else if (!co_await WaitUntilKnown(areKnown)) {
        co_return;
    } else if (!raids.IsInGuild()) {
        ShowBlockingPopup(JoinGuildFirst);
    } else if (!raids.IsRaidContentScheduled()) {
        ShowBlockingPopup(NoContentAvailable);
    } else if (!OpenRaidGraphDirectly()) {
        ShowContentInterface(GuildsRaidsInterface::RaidsMenu);
    }
}

bool GuildsRaidsManager::OpenRaidGraphDirectly() {
    const auto started = RaidManager::StartedRaids();
    if (!IsActiveMember() || started.empty()) return false;
    raidInstance = started.front();
    raidModel = raidInstance->raidModel;
    if (raidInstance->endsAt() < TimerUtility::CurrentTime() || !raidInstance->IsSeated()) return false;
    raidRoom = raidInstance->joinedRoom();
    ShowContentInterface(GuildsRaidsInterface::RaidGraphMenu);
    return true;
}

void GuildsRaidsManager::StartRaid() {
    StartRoutine(StartAndShowRaid());
}

Routine GuildsRaidsManager::StartAndShowRaid() {
    const std::shared_ptr<RaidModel> chosen = raidModel;
    if (co_await StartRaidTask()) {
        raidInstance = RaidManager::instance()->raidController->GetStartedRaidInstance(*chosen);
        if (raidInstance) {
            AnalyticsManager::instance()->TrackRaidsActions(raidInstance->raidId(), RaidsEventAction::start);
            co_return ShowContentInterface(GuildsRaidsInterface::RaidDetails);
        }
        ShowBlockingPopup(BlockinPopupReason::UnkownError);
    }
    HideContentInterface(GuildsRaidsInterface::RaidDetails);
}

Task<bool> GuildsRaidsManager::StartRaidTask() {
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    co_return FinishWaiting(co_await RaidManager::instance()->StartRaid(raidModel));
}

Task<bool> GuildsRaidsManager::JoinRaid() {
    if (raidRoom && raidRoom->playerStates().count() >= raidModel->playersPerBattlegroup)
        co_return FinishWaiting(RaidError::BattlegroupIsFull);
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    const RaidError outcome = co_await RaidManager::instance()->JoinRaid(raidRoom, false);
    if (outcome == RaidError::NoError) {
        GlobalCallbacks::OnRaidJoin.NotifyAction();
        RemoveHeroesFromRaidWhenJoinInATeam();
    }
    co_return FinishWaiting(outcome);
}

void GuildsRaidsManager::RemoveHeroesFromRaidWhenJoinInATeam() {
    for (const auto& hero : HeroesManager::heroRoster().Values()) {
        const std::string missionId = hero->attachedToMission();
        Mission* mission = MissionManager::FindMission(missionId);
        const auto run = MiningManager::instance()->miningMissions.ValueOr(missionId);
        if (mission && mission->gameMode() == GameMode::Raid) {
            TakeOutOfParty(*hero, mission->heroesInMission(), "Join A Team Mission-> Remove hero from mission");
        } else if (run && run->gameMode() == GameMode::Raid) {
            TakeOutOfParty(*hero, run->heroesInMission, "Join A Team Supply Run -> Remove hero from supply run");
        }
    }
}

Task<bool> GuildsRaidsManager::GetRaidLeaderboard() {
    if (!raidInstance) co_return false;
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    co_return FinishWaiting(co_await raidInstance->RefreshLeaderboardAsync());
}

float GuildsRaidsManager::GetRaidCompletion(const RaidInstance* raid) {
    if (!raid) return 0;
    int completed = 0;
    for (const auto& room : raid->RaidRoomsList()) completed += room->CompletedNodeCount();
    const int all = raid->RaidRoomsList().count() * raid->raidModel->graphModel.GetNumberOfPlayableNodes();
    return all == 0 ? 0 : static_cast<float>(completed) / static_cast<float>(all);
}

bool GuildsRaidsManager::IsOnScreen(const std::shared_ptr<RaidInstance>& raid) const {
    const Mission* battle = MissionManager::CurrentMission();
    if (battle && battle->started() && FindRaidNode(battle->missionId(), *raid)) return true;
    // The pickers lie behind the graph.
    using enum GuildsRaidsInterface;
    return raidInstance == raid &&
           (IsContentActive(RaidsMenu) || IsContentActive(RaidDetails) || IsContentActive(RaidGraphMenu));
}

void GuildsRaidsManager::PrepareEndPopup(std::shared_ptr<RaidInstance> raid) {
    const bool isOnScreen = IsOnScreen(raid);
    CloseNodeScreens(*raid);
    if (IsActiveMember() && isOnScreen) {
        ShowEndRaidPopup(raid);
        HideAllContentInterfaces();
    } else if (IsActiveMember()) {
        QueuePopupManager::instance()->AddPopup({this, [this, raid] { ShowEndRaidPopup(raid); }}, kEndPopupPriority);
    } else {
        using enum GuildsRaidsInterface;
        for (const GuildsRaidsInterface screen : {RaidsMenu, RaidDetails, RaidGraphMenu}) {
            if (IsContentActive(screen)) HideContentInterface(screen);
        }
    }
}

void GuildsRaidsManager::ScheduleRaidEndNotifications() {
    for (const auto& raid : RaidManager::StartedRaids()) {
        if (!raid->joinedRoom()) continue;
        LocalNotificationsManager::ScheduleLocalNotificationWithDelay(
            Locale::GetString("String_RaidEndedLocalNotificationTitle"),
            Locale::GetString("String_RaidEndedLocalNotificationDescription", raid->raidModel->name),
            raid->GetRemainingTimeInSeconds() + kSecondsFromEndToNotification, NotificationGroup::Raid);
    }
}

bool GuildsRaidsManager::SomethingToClaimRaids() {
    if (!IsActiveMember() || !RaidManager::instance()->raidController) return false;
    const auto started = RaidManager::StartedRaids();
    if (started.empty()) {
        return RaidManager::instance()->IsRaidContentScheduled() &&
               OnlineManager::GuildApi()->OwnRank() > MemberRankEnum::Member;
    }
    return std::ranges::any_of(
        started, [](const auto& raid) { return (!raid->joinedRoom() && HasFreeSeat(*raid)) || WaitsForPlayer(*raid); });
}
