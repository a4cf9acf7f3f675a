#include "guilds/raids/screens/RaidStartRules.h"

#include "guilds/client/GuildManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "online/session/OnlineManager.h"

int RaidStartRules::UnlockedDifficulty() {
    const Guild* guild = OnlineManager::GuildApi()->LatestGuild().get();
    return guild ? guild->info.unlocked_raid_difficulty : 0;
}

std::optional<std::string_view> RaidStartRules::Obstacle(const RaidModel& raid) {
    if (UnlockedDifficulty() < raid.difficulty) return "String_CompleteThePreviousDifficulty";
    if (!RaidManager::StartedRaids().empty()) return "String_AnotherRaidInProgress";
    if (OnlineManager::GuildApi()->OwnRank() == MemberRankEnum::Member) return "String_OnlyOfficersCanStartRaids";
    return std::nullopt;
}
