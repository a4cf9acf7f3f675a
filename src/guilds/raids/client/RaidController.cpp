#include "guilds/raids/client/RaidController.h"

#include "guilds/client/GuildManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

constexpr double kSecondsToBeListed = 30;

// The code of a reply that ought to hold a list of raids.
template <class Response>
RaidError CodeOfList(const RaidReply<Response>& reply) {
    if (reply.code != RaidError::NoError) return reply.code;
    return reply.record && reply.record->raids ? RaidError::NoError : RaidError::NoResult;
}

// Before anything that pays: rewards can be granted only in the game scene.
Task<> AwaitGameScene() {
    co_await Until([] { return GameLoadingManager::exists() && GameLoadingManager::instance()->finished(); });
}

}  // namespace

RaidController::RaidController(Dependencies given) : dependencies(std::move(given)) {
    dependencies.guildManager.OnGuildChangedDelegate.Register(this, &RaidController::OnGuildRefreshedCB);
    // A new room has no listeners, and comes after a sign-in that closed the raids' rooms too.
    GuildManager::Callbacks::OnGuildChatJoined.Register(this, &RaidController::RefreshSoon);
}

std::shared_ptr<RaidInstance> RaidController::GetStartedRaidInstance(const RaidModel& raidModel) const {
    for (const auto& [id, raid] : startedRaids) {
        if (raid->gridId() == raidModel.Id) return raid;
    }
    return nullptr;
}

Task<bool> RaidController::RefreshActiveRaids() {
    const auto turn = co_await fullRefreshSemaphore.Acquire();
    refreshQueued = false;
    co_await ListenToChat();
    const std::string guildId = dependencies.guildManager.LatestGuildId();
    const auto activeCall = Tasks::Start(dependencies.raidEndpoints.GetActiveRaidsAsync(), OnlineManager::instance());
    const auto joined = co_await dependencies.raidEndpoints.GetUserJoinedRaidsAsync();
    const auto active = co_await activeCall;
    isBehind = CodeOfList(active) != RaidError::NoError || CodeOfList(joined) != RaidError::NoError ||
               guildId != dependencies.guildManager.LatestGuildId();
    if (isBehind) co_return false;
    co_await RefreshRaidInstances(*active.record->raids);
    co_await RefreshJoinedData(*joined.record->raids);
    co_return true;
}

Task<> RaidController::DropAllRaids() {
    const auto turn = co_await refreshRaidsSeamphore.Acquire();
    co_await CleanupOutOfSyncStartedRaids({});
    co_await CleanupGhostRaids();
    RefreshAvailableRaids();
}

Task<RaidError> RaidController::StartRaid(std::shared_ptr<RaidModel> raidModel) {
    if (!raidModel || !availableRaids.Contains(raidModel->Id)) co_return RaidError::UnkownError;
    co_return co_await ChangeRaids(dependencies.raidEndpoints.StartRaidAsync(raidModel->Id));
}

Task<RaidError> RaidController::AbandonRaid(std::shared_ptr<RaidInstance> raidInstance) {
    if (!startedRaids.Values().Contains(raidInstance)) co_return RaidError::UnkownError;
    co_return co_await ChangeRaids(dependencies.raidEndpoints.AbandonRaidAsync(raidInstance->raidId()));
}

Task<RaidError> RaidController::ChangeRaids(Task<RaidReply<GetActiveGuildRaidsResponse>> call) {
    const auto reply = co_await call;
    const RaidError code = CodeOfList(reply);
    if (code == RaidError::NoError) co_await RefreshRaidInstances(*reply.record->raids);
    co_return code;
}

Task<RaidError> RaidController::JoinRaid(std::shared_ptr<RaidRoom> raidRoom, bool forceJoin) {
    if (!raidRoom || !startedRaids.Contains(raidRoom->raidId)) co_return RaidError::UnkownError;
    const auto reply = co_await dependencies.raidEndpoints.JoinRaidAsync(raidRoom->battlegroupId, forceJoin);
    RaidError code = CodeOfList(reply);
    if (code == RaidError::NoError) {
        const auto isListed = [&] { return raidRoom->HasPlayer(dependencies.playerId); };
        co_await Until(isListed, kSecondsToBeListed);
        if (!isListed()) code = RaidError::MaximumRetryAttemptsReached;
    }
    // The server may have seated the player all the same, and then a refresh brings the token.
    if (code == RaidError::MaximumRetryAttemptsReached || code == RaidError::NoResult) isBehind = true;
    if (code != RaidError::NoError) co_return code;
    co_await RefreshJoinedData(*reply.record->raids);
    if (const auto raid = startedRaids.ValueOr(raidRoom->raidId)) raid->ResetAllRaidNodes();
    co_return RaidError::NoError;
}

Task<RaidError> RaidController::RefreshHistoricalLeaderboardAsync() {
    const auto reply = co_await dependencies.raidEndpoints.GetHistoricalLeaderboardAsync();
    if (reply.record) latestHistoricalLeaderboard = reply.record;
    co_return reply.code;
}

void RaidController::SerializeAllSaves() {
    for (const auto& [id, raid] : startedRaids) raid->RefreshSaveDictionary();
}

Task<> RaidController::CleanupFirebaseForUnitTests() {
    for (const auto& raid : startedRaids.Values()) co_await raid->Cleanup(dependencies.firebaseInstance);
}

Task<> RaidController::RefreshRaidInstances(List<GuildRaid> serverStartedRaids) {
    {
        const auto turn = co_await refreshRaidsSeamphore.Acquire();
        co_await CleanupOutOfSyncStartedRaids(serverStartedRaids);
        for (const GuildRaid& raid : serverStartedRaids) TakeOver(raid);
        co_await CleanupGhostRaids();
        RefreshAvailableRaids();
    }
    co_await LoadFirebaseDatabase();
    OnRaidsDataChangedDelegate.NotifyAction();
}

void RaidController::TakeOver(const GuildRaid& raid) {
    if (const auto known = startedRaids.ValueOr(raid.id)) return known->UpdateServerModel(raid);
    const std::shared_ptr<RaidModel> model = dependencies.getAllRaidModelsDelegate().ValueOr(raid.raid_grid_id);
    if (!model || endedRaidIds.Contains(raid.id)) return;
    const ContentSaveMap stored = dependencies.saveRef.diskSavesCache.ValueOr(raid.id);
    const auto save = stored ? RaidSave::Deserialize(stored)
                             : RaidSave::CreateEmptySave(dependencies.saveRef, raid.id, raid.raid_grid_id);
    if (!save) {
        // The unreadable save goes as a ghost, and the next refresh starts an empty one.
        isBehind = true;
        return;
    }
    startedRaids.Add(
        raid.id, std::make_shared<RaidInstance>(dependencies.playerId, dependencies.raidEndpoints, raid, model, save));
}

Task<> RaidController::CleanupOutOfSyncStartedRaids(List<GuildRaid> serverStartedRaids) {
    for (const std::string& id : startedRaids.Keys()) {
        const auto listed = std::ranges::find(serverStartedRaids, id, &GuildRaid::id);
        if (listed != serverStartedRaids.end()) {
            if (listed->state != GuildRaid::State::Ended) continue;
            endedRaidIds.Add(id);
        }
        const std::shared_ptr<RaidInstance> raid = startedRaids.At(id);
        co_await raid->RefreshLeaderboardAsync();
        raid->RefreshSaveDictionary();
        co_await raid->Cleanup(dependencies.firebaseInstance);
        startedRaids.Remove(id);
        OnRaidInstanceWillBeRemoved.NotifyAction(raid);
    }
}

Task<> RaidController::CleanupGhostRaids() {
    ContentSaveMaps& saves = dependencies.saveRef.diskSavesCache;
    List<std::string> ghosts = saves.Keys();
    ghosts.RemoveIf([this](const std::string& id) { return startedRaids.Contains(id); });
    if (!ghosts.empty()) co_await AwaitGameScene();
    for (const std::string& id : ghosts) {
        RemoveHeroesAndResetAllNodesFromGhostSave(saves.At(id));
        saves.Remove(id);
        GameStateManager::Instance()->RequestSave();
    }
}

void RaidController::RemoveHeroesAndResetAllNodesFromGhostSave(const ContentSaveMap& map) {
    const std::shared_ptr<RaidSave> ghostSave = RaidSave::Deserialize(map);
    if (!ghostSave) {
        return CrashlyticsManager::LogCustom(
            fmt::format("RemoveHeroesAndResetAllNodesFromGhostSave: ghostSave is null! [raidSaveDict = {}]",
                        map && map->IsMap() ? std::to_string(map->count()) : ""));
    }
    OnGhostSaveWillBeRemovedFromDiskReferences.NotifyAction(*ghostSave);
    const auto model = dependencies.getAllRaidModelsDelegate().ValueOr(ghostSave->raidData.graphId);
    const int64_t end = ghostSave->endsAt;
    if (model)
        model->graphModel.PayAndResetNodes(end == RaidSave::kNoDate ? DateTime::Max() : DateTime::FromBinary(end));
}

void RaidController::RefreshAvailableRaids() {
    availableRaids = dependencies.getActiveRaidModelsDelegate();
    for (const auto& [id, raid] : startedRaids) availableRaids.Remove(raid->raidModel->Id);
}

Task<> RaidController::RefreshJoinedData(List<JoinedBattlegroup> joinedResponseList) {
    const auto turn = co_await refreshRaidsSeamphore.Acquire();
    for (const auto& [id, raid] : startedRaids) {
        const auto joined = std::ranges::find(joinedResponseList, id, &JoinedBattlegroup::raid_id);
        if (joined == joinedResponseList.end()) continue;
        raid->LoadJoinData(*joined);
        co_await AwaitGameScene();
        co_await raid->CheckForMissionMissmatch();
    }
}

Task<> RaidController::LoadFirebaseDatabase() {
    const auto turn = co_await refreshRaidsSeamphore.Acquire();
    for (const auto& [id, raid] : startedRaids) {
        co_await raid->LoadRaidRooms(dependencies.guildManager.LatestGuild(), dependencies.firebaseInstance);
        if (!std::ranges::all_of(raid->RaidRoomsList(), &RaidRoom::IsLive)) isBehind = true;
    }
}

// It does not wait for a room, which may never open: each that does brings a refresh of its own.
Task<> RaidController::ListenToChat() {
    GuildManager& guilds = dependencies.guildManager;
    const GuildManager::ChatListener listener(this, &RaidController::OnGuildCommandMessageReceivedCallback);
    if (guilds.IsGuildChatAvailable()) co_await guilds.UnregisterFromChatMessageUpdates(listener);
    if (guilds.IsGuildChatAvailable()) co_await guilds.RegisterToChatMessageUpdates(listener);
}

// After an absence many reasons arrive together. A refresh that has not begun yet serves them all.
void RaidController::RefreshSoon() {
    if (!std::exchange(refreshQueued, true)) Tasks::Start(RefreshActiveRaids(), OnlineManager::instance());
}

void RaidController::OnGuildRefreshedCB() {
    if (dependencies.guildManager.LatestGuild()) return RefreshSoon();
    Tasks::Launch(DropAllRaids(), OnlineManager::instance());
}

void RaidController::OnGuildCommandMessageReceivedCallback(const GvOnline::ChatMessage& chatMessage) {
    using enum GvOnline::ChatMessage::Type;
    if (chatMessage.type == RaidStarted || chatMessage.type == RaidEnded || chatMessage.type == RaidAbandoned)
        RefreshSoon();
}
