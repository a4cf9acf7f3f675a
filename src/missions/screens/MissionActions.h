#pragma once

#include <optional>

#include "engine/scene/Component.h"

class Image;
class MiningMission;
class Mission;

// What the popups and panels of missions and mines have in common.
namespace MissionActions {

// Tells the player when the server's time is unknown.
bool RequireServerTime();
// The story needs no server.
bool RequireServerTimeFor(const Mission& mission);

void PickSquad(const Mission& mission);
void PickSquad(const MiningMission& mine);
// Closes the details and the picker of a mission that has ended under them.
void CloseWayInto(const Mission& mission);
// Leaves the map for the mission's battle.
void EnterBattle(const std::string& missionId);
// The top bar and the tab bar, which would lie over a picker or a tower.
void ShowBarsOfMap(bool shown);

// Until the summon tutorial is over, it is the tutorial that decides what the action button does.
bool MayKeepRefreshing();
// What the action button says in place of its action. Nothing without a restriction, and for those of a raid's team.
std::optional<std::string> RestrictionText(const Mission& mission);
// "COMPLETE Boston".
std::string CompleteFirstText(std::string_view prerequisiteName);
std::string CompleteFirstText(const MiningMission& mine);
// Hides the slots beyond the heroes.
void ShowPortraits(const List<Ref<Image>>& slots, const List<std::string>& heroIds);

}  // namespace MissionActions
