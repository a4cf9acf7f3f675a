/*
 * Shows one team's graph, keeps it up to date and lets the player join the team. While it is
 * shown, ConstructTower is subscribed to the hub's refresh event and, for the player's own team,
 * to the room's changes; OnHide drops both. The queries answer from the hub's current raid and
 * room, and from the mission indexes of the graph last drawn.
 */
#include "guilds/raids/screens/graph/RaidGraphMenu.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "guilds/raids/client/RaidManager.h"
#include "guilds/raids/screens/RaidHeader.h"
#include "guilds/raids/screens/RaidStartRules.h"
#include "guilds/raids/screens/graph/RaidChatDrawer.h"
#include "guilds/raids/screens/graph/RaidGraphView.h"
#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(RaidGraphMenu)
REGISTER_ACTIONS(RaidGraphMenu, HideContent, HideContentOpenAnother, ShowGuild, ShowTutorial, JoinTeam)

void RaidGraphMenu::ShowContent() {
    // The flag is read and switched back on before the early return, so switching it off skips the
    // repairs for one showing only, even one that closes at once.
    const bool repair = std::exchange(checkForDataConsistency, true);
    if (!RaidManager::instance()->IsInGuild() || !Hub().RaidModel_()) return HideContent();
    RaidScreen::ShowContent();
    // Removing first keeps a single subscription when the screen is shown again without being
    // hidden. Otherwise each refresh would draw the graph twice.
    Hub().OnRaidNodesRefreshed.Remove(this, &RaidGraphMenu::ConstructTower);
    Hub().OnRaidNodesRefreshed.Add(this, &RaidGraphMenu::ConstructTower);
    PrepareGraph();
    chat->StartClosed();
    if (repair) {
        Hub().CheckForConsistentDataOnLocal();
        StartRoutine(Hub().IsDataConsistentOnServer());
    }
    // Last, as it may close the screen.
    raidHeader->Initialize(*Hub().RaidModel_(), Hub().RaidInstance_().get());
}

void RaidGraphMenu::OnHide() {
    chat->Stop();
    Hub().OnRaidNodesRefreshed.Remove(this, &RaidGraphMenu::ConstructTower);
    Watch(nullptr);
}

void RaidGraphMenu::SetCovered(bool covered) {
    ParentCanvasGroup()->SetAlpha(covered ? 0 : 1);
    // An invisible menu that still blocked taps would swallow those meant for the picker behind
    // it.
    ParentCanvasGroup()->SetBlocksTaps(!covered);
}

void RaidGraphMenu::PrepareGraph() {
    const RaidInstance* raid = Hub().RaidInstance_().get();
    ConstructTower();
    // Needs the entries and the content size that ConstructTower has just set.
    graphView->ShowStart(GetPlayerGraphStateForTower());
    // Another team's room is not watched, so its graph is redrawn only through
    // OnRaidNodesRefreshed.
    Watch(IsInAnotherTeam() ? nullptr : Hub().RaidRoom_());
    joinRaidButton->SetActive(raid && Hub().RaidRoom_() && !raid->joinedRoom());
    messageText->gameObject().parent()->SetActive(!raid);
    if (!raid) ShowInfoTexts();
}

void RaidGraphMenu::ConstructTower() {
    raidHeader->UpdateBar(GuildsRaidsManager::GetRaidCompletion(Hub().RaidInstance_().get()));
    graphView->Draw(Hub().RaidModel_(), Hub().RaidRoom_().get(), GetPlayerGraphStateForTower());
}

void RaidGraphMenu::ShowInfoTexts() {
    const auto obstacle = RaidStartRules::Obstacle(*Hub().RaidModel_());
    messageText->SetText(Locale::GetString(obstacle.value_or("String_FirstStartRaidAndAfterJoin")));
}

void RaidGraphMenu::Watch(std::shared_ptr<RaidRoom> room) {
    // The old room is released before it is replaced, or its changes would still redraw this
    // screen. Passing null just ends the watching.
    if (watchedRoom) watchedRoom->OnRaidDataChangedDelegate().Unregister(this, &RaidGraphMenu::ConstructTower);
    watchedRoom = std::move(room);
    if (watchedRoom) watchedRoom->OnRaidDataChangedDelegate().Register(this, &RaidGraphMenu::ConstructTower);
}

Task<> RaidGraphMenu::GetJoinedRaidsRequest() {
    // An earlier try had no answer, but took the player in.
    if (IsJoinedInRaid()) co_return PrepareGraph();
    // The screen may have been closed during the wait. Going on would register with a room after
    // OnHide had already let go of it.
    if (!co_await Hub().JoinRaid() || !IsContentActive()) co_return;
    ConstructTower();
    Watch(Hub().RaidRoom_());
    joinRaidButton->SetActive(false);
}

const PlayerGraphState* RaidGraphMenu::StateInRoom() const {
    return Hub().RaidRoom_() ? Hub().RaidRoom_()->GetGraphState(OnlineManager::PlayerId()) : nullptr;
}

const PlayerGraphState* RaidGraphMenu::GetPlayerGraphStateForTower() const {
    return IsJoinedInRaid() ? StateInRoom() : nullptr;
}

int RaidGraphMenu::GetNodeIndex(std::string_view missionId) const {
    return graphView->missionWithIndex().ValueOr(missionId, -1);
}

bool RaidGraphMenu::IsJoinedInRaid() const {
    const RaidInstance* raid = Hub().RaidInstance_().get();
    return raid && Hub().RaidRoom_() && raid->IsSeated();
}

bool RaidGraphMenu::IsInAnotherTeam() const {
    // The first test also guarantees that there is a raid instance for the second to read.
    return !IsJoinedInRaid() || Hub().RaidInstance_()->joinedRoom() != Hub().RaidRoom_();
}

bool RaidGraphMenu::PlayerFinishPath() const {
    const PlayerGraphState* own = StateInRoom();
    // An empty list of reachable nodes is not enough: the player must also have completed
    // something and be out of any node.
    return own && !own->completed_path.empty() && own->reachable_nodes.empty() && !own->active_in_node;
}

bool RaidGraphMenu::IsMissionRestricted(std::string_view missionId) const {
    const int index = GetNodeIndex(missionId);
    const PlayerGraphState* own = StateInRoom();
    if (!own || index < 0) return true;
    // Inside a node, only that node is open. With 4 active, a reachable 5 counts as restricted
    // until the player is out of 4.
    if (own->active_in_node) return index != own->location;
    return !own->completed_path.Contains(index) && !own->reachable_nodes.Contains(index);
}
