#include "guilds/raids/client/RaidManager.h"

#include "guilds/client/GuildManager.h"
#include "guilds/raids/model/RaidContentManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(RaidManager)

void RaidManager::OnCreate() {
    LoomSingleton::OnCreate();
    StartRoutine(Initialize());
}

bool RaidManager::IsInValidState() const {
    return GameLoadingManager::exists() && OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid() &&
           OnlineManager::GuildApi() && RaidContentManager::exists();
}

bool RaidManager::IsInGuild() const {
    const GuildManager* guilds = OnlineManager::GuildApi();
    return guilds && guilds->MembershipState() == GuildMembershipStateEnum::Active;
}

bool RaidManager::IsRaidContentScheduled() const {
    return RaidContentManager::exists() && !RaidContentManager::instance()->GetActiveModels().empty();
}

List<std::shared_ptr<RaidInstance>> RaidManager::StartedRaids() {
    if (!exists() || !instance()->raidController) return {};
    return instance()->raidController->StartedRaids().Values();
}

void RaidManager::SerializeAllSaves() {
    if (raidController) raidController->SerializeAllSaves();
}

Task<RaidError> RaidManager::StartRaid(std::shared_ptr<RaidModel> raidModel) {
    return raidController->StartRaid(std::move(raidModel));
}

Task<RaidError> RaidManager::AbandonRaid(std::shared_ptr<RaidInstance> raidInstance) {
    return raidController->AbandonRaid(std::move(raidInstance));
}

Task<RaidError> RaidManager::JoinRaid(std::shared_ptr<RaidRoom> raidRoom, bool forceJoin) {
    return raidController->JoinRaid(std::move(raidRoom), forceJoin);
}

// Whoever was kicked while the game was closed still has heroes in a raid.
bool RaidManager::HasLostGuild() const {
    return IsInValidState() && IsRaidContentScheduled() && !IsInGuild() &&
           OnlineManager::GuildApi()->MembershipState() != GuildMembershipStateEnum::NotRetrieved &&
           !GameLoadingManager::instance()->raidSave.diskSavesCache.empty();
}

Routine RaidManager::Initialize() {
    co_await Until(
        [this] { return (CanRaid() || HasLostGuild()) && CloudManagerRunner::instance()->CloudSaveFlowResolved(); });
    using Models = RaidController::Models;
    raidController = std::make_shared<RaidController>(RaidController::Dependencies{
        .playerId = OnlineManager::PlayerId(),
        .raidEndpoints = *OnlineManager::RaidApi(),
        .saveRef = GameLoadingManager::instance()->raidSave,
        .getActiveRaidModelsDelegate = []() -> const Models& {
            return RaidContentManager::instance()->GetActiveModels();
        },
        .getAllRaidModelsDelegate = []() -> const Models& { return RaidContentManager::instance()->GetAllModels(); },
        .guildManager = *OnlineManager::GuildApi(),
        .firebaseInstance = CloudManagerRunner::instance()->FirebaseInstance()});
    if (!IsInGuild()) co_await raidController->DropAllRaids();
    co_await KeepFresh();
}

Routine RaidManager::KeepFresh() {
    constexpr double kSecondsAfterFailure = 30;
    RequestRefresh();
    while (true) {
        co_await Until([this] { return (refreshInstanceCount != 0 || raidController->IsBehind()) && CanRaid(); });
        refreshInstanceCount = 0;
        // As a task of its own, so that an error in it does not end this loop.
        const Future<bool> refresh = StartTask(raidController->RefreshActiveRaids());
        co_await Until([&] { return refresh.ready(); });
        if (!refresh.failed() && refresh.result()) validData = true;
        if (raidController->IsBehind()) co_await RealSeconds(kSecondsAfterFailure);
    }
}
