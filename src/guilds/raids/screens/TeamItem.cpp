/*
 * Draws one team of a raid: its name, its seats, its progress bar and one of two buttons.
 * SetupItem works out once whether the player's joined room is this very room, and that flag then
 * picks the frames and the button. A null room is drawn with empty seats and an empty bar.
 */
#include "guilds/raids/screens/TeamItem.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/client/RaidInstance.h"
#include "guilds/raids/screens/RaidHeader.h"
#include "guilds/screens/GuildViews.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(PlayerTeamAvatar)
REGISTER_COMPONENT(TeamItem)

void PlayerTeamAvatar::SetPlayerAvatar(const MemberInfo* member) {
    // Only the picture goes away for an empty seat. The frame stays, so the size of the team can
    // still be seen.
    playerAvatar->gameObject().SetActive(member != nullptr);
    if (member) GuildViews::ShowAvatar(*playerAvatar, *member);
}

void PlayerTeamAvatar::SetPlayerFrame(bool active) {
    playerAvatarFrame->SetSprite(active ? activeFrame : normalFrame);
}

void TeamItem::SetupItem(int roomNumber, const RaidRoom* raidRoom, int playersPerBattlegroup, int totalNumberOfNodes,
                         const Callback& onOpen) {
    const RaidInstance* raid = GuildsRaidsManager::instance()->RaidInstance_().get();
    // The raid is read only when there is a room, so a caller may pass a room only while the
    // manager holds a raid instance.
    const bool playerInRoom = raidRoom && raid->HasJoinedData() && raid->joinedRoom().get() == raidRoom;
    teamNameText->SetText(fmt::format("{} {}", Locale::GetString("String_Team"), roomNumber));
    // Both buttons do the same, as just one of them is visible. Old listeners go first, or a
    // second setup would make one tap call two handlers.
    for (Button* button : {viewButton, continueButton}) {
        button->RemoveAllListeners();
        button->AddListener(onOpen);
    }
    SetTeamFrame(playerInRoom);
    UpdatePlayers(raidRoom, playersPerBattlegroup, playerInRoom);
    UpdateProgressBar(raidRoom, totalNumberOfNodes);
}

void TeamItem::SetTeamFrame(bool playerInRoom) {
    bgImage->SetSprite(playerInRoom ? activeFrame : normalFrame);
    viewButton->gameObject().SetActive(!playerInRoom);
    continueButton->gameObject().SetActive(playerInRoom);
}

void TeamItem::UpdatePlayers(const RaidRoom* raidRoom, int playersPerBattlegroup, bool playerInRoom) {
    const List<std::string> players = raidRoom ? raidRoom->playerStates().Keys() : List<std::string>();
    const auto fill = [&](PlayerTeamAvatar& seat, int i) {
        seat.gameObject().SetName(fmt::format("PlayerAvatar_{}", i));
        seat.SetPlayerFrame(playerInRoom);
        // With 5 seats and 3 players, seats 3 and 4 get null and look empty, as does a seat whose
        // player is not found among the members.
        seat.SetPlayerAvatar(players.HasIndex(i) ? OnlineManager::GuildApi()->GetMemberInfoByPlayerId(players[i])
                                                 : nullptr);
    };
    FillRewardRows<PlayerTeamAvatar>(*playersHolder, *playerItem, playersPerBattlegroup, fill);
}

void TeamItem::UpdateProgressBar(const RaidRoom* room, int numerOfNodes) {
    // The cast keeps the fraction: 3 nodes of 12 give 0.25, where whole numbers would give 0.
    raidProgressBar->UpdateBar(room && numerOfNodes > 0 ? static_cast<float>(room->CompletedNodeCount()) / numerOfNodes
                                                        : 0);
}
