// When a hero that is committed to a mission, a mine, or a node of a tower or raid becomes free again.
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "heroes/roster/HeroData.h"
#include "liveops/towers/TowersManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

bool IsStillRunning(const Mission& mission) {
    if (!mission.started() || mission.finished() || mission.locked()) return false;
    // An expired recurrence ends the mission only while the current time is valid. Without a valid
    // time the mission counts as running and keeps its hero.
    return !mission.recurrence().IsExpired() || !OnlineManager::instance()->IsCurrentTimeValid();
}

bool IsKnownToHaveNoGuild() {
    const GuildManager* guild = OnlineManager::GuildApi();
    // Without a guild API the membership is unknown, which is not the same as having no guild, so
    // the answer is false.
    if (!guild) return false;
    const GuildMembershipStateEnum state = guild->MembershipState();
    return state == GuildMembershipStateEnum::Empty || state == GuildMembershipStateEnum::Pending;
}

}  // namespace

void HeroData::RefreshMissionAttachedStatus() {
    const std::string missionId = attachedToMission();
    if (missionId.empty()) return;

    const Ref<MissionManager> missions = MissionManager::instance();
    // Mines are looked up first, because the next branch releases the hero from any id that has no
    // mission model.
    if (const auto mine = MiningManager::instance()->miningMissions.ValueOr(missionId)) {
        ReleaseUnlessHeld(mine->started && !mine->IsRecharching(), mine->gameMode(), mine->heroesInMission,
                          "Supply Run -> Remove hero from supply run");
    } else if (!missions->missionModels.Contains(missionId)) {
        SetAttachedToMission({});
    } else if (const auto mission = missions->missions.ValueOr(missionId)) {
        ReleaseUnlessHeld(IsStillRunning(*mission), mission->gameMode(), mission->heroesInMission(),
                          "Mission -> Remove hero from mission");
    }
}

void HeroData::ReleaseUnlessHeld(bool running, GameMode mode, List<std::string>& party, std::string_view raidMessage) {
    // The tower and raid checks matter only while the mission runs, since one that is over
    // releases the hero in any mode. Both read attachedToMission, so they must come before it is
    // cleared.
    const bool leavesTower =
        running && (mode == GameMode::ToB || mode == GameMode::ToD) && CheckTobStateReleaseHero(mode);
    const bool leavesRaid = running && mode == GameMode::Raid && CheckRaidStateReleaseHero();
    if (running && !leavesTower && !leavesRaid) return;

    SetAttachedToMission({});
    // Remove stands first in the condition so that the hero leaves the party in every case. The
    // event is sent only if he was in it and a raid let him go.
    if (party.Remove(id()) && leavesRaid) AnalyticsManager::instance()->SendDefensiveFlowEvent(raidMessage);
}

bool HeroData::CheckTobStateReleaseHero(GameMode towerMode) const {
    if (!TowersManager::exists()) return false;
    const TowerManagerGeneric& tower = *TowersManager::instance()->GetTowerManager(towerMode);
    // An active tower holds the hero as long as it still has his node. In any other state he is
    // free, except NotComputed, which says nothing yet and keeps him.
    if (tower.State() == TowerState::Active)
        return !tower.FindNode<TowerEvent::NodeDataMissionBase>(attachedToMission());
    return tower.State() != TowerState::NotComputed;
}

bool HeroData::CheckRaidStateReleaseHero() const {
    if (!OnlineManager::instance()->IsCurrentTimeValid() || !OnlineManager::HasInternet()) return false;
    if (IsKnownToHaveNoGuild()) return true;

    const Ref<RaidManager> raids = RaidManager::instance();
    // What has not been heard of yet has not ended.
    if (!raids->IsInValidState() || !raids->HasValidData() || raids->raidController->IsBehind()) return false;
    const auto& started = raids->raidController->StartedRaids();
    // With no raid started the hero is free. With several it is unclear which one to ask, so he
    // stays.
    if (started.size() != 1) return started.empty();

    const RaidInstance& raid = *started.begin()->second;
    // The one raid holds him only if it has his node, its room is joined and the joined data is
    // there.
    return !GuildsRaidsManager::FindRaidNode(attachedToMission(), raid) || !raid.joinedRoom() || !raid.HasJoinedData();
}
