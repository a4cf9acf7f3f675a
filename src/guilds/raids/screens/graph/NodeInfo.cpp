/*
 * Tells a node's popup whether someone other than the local player holds the node, and builds the
 * line that names the holder.
 */
#include "guilds/raids/screens/graph/NodeInfo.h"

#include "core/locale/Locale.h"
#include "guilds/client/GuildManager.h"
#include "online/session/OnlineManager.h"

bool NodeInfo::IsAnotherMembers() const {
    return !playerId.empty() && playerId != OnlineManager::PlayerId();
}

std::string NodeInfo::EngagedByText() const {
    const MemberInfo* member = OnlineManager::GuildApi()->GetMemberInfoByPlayerId(playerId);
    return Locale::GetString("String_EngagedBy") + (member ? " " + member->player_info.nickname : "");
}
