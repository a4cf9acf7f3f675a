#pragma once

#include "engine/time/DateTime.h"
#include "online/transport/GvOnlineError.h"

// What the game and its server say to each other about guilds and their members.

// NotRetrieved is the client's own, before the first reply. Pending is no guild, but open applications.
ENUM(GuildMembershipStateEnum, NotRetrieved, Empty, Pending, Active);
ENUM(MemberRankEnum, Member, Coleader, Leader);
// Joining a closed guild files an application.
ENUM(GuildPermissionEnum, Open, Closed);

// What a guild's officers choose.
struct GuildParameters : GvOnlineRequestCommon {
    FIELDS(name, description, permission, power_level_requirement, frame, pattern, badge, language)

    std::string name, description;
    GuildPermissionEnum permission = GuildPermissionEnum::Open;
    int power_level_requirement = 0;
    std::string frame, pattern, badge, language;
};

struct GuildInfo : GuildParameters {
    DERIVED_FIELDS(GuildParameters, id, inactive, unlocked_raid_difficulty, members_count)

    std::string id;
    bool inactive = false;
    int unlocked_raid_difficulty = 0;
    int members_count = 0;
};

struct PlayerInfo {
    FIELDS(nickname, avatar, banner, last_active, power)

    std::string nickname, avatar, banner;
    DateTime last_active;
    int64_t power = 0;
};

struct MemberInfo {
    FIELDS(member_id, player_id, player_info, level, joined_at)

    std::string member_id, player_id;
    PlayerInfo player_info;
    MemberRankEnum level = MemberRankEnum::Member;
    DateTime joined_at;
};

// An application.
struct PendingMember {
    FIELDS(member_id, player_id, player_info, level, applied_at, expire_at)

    std::string member_id, player_id;
    PlayerInfo player_info;
    std::string level;
    DateTime applied_at, expire_at;
};

struct PendingGuild {
    FIELDS(member, guild_info)

    PendingMember member;
    GuildInfo guild_info;
};

struct Guild : GvOnlineResultCommon {
    FIELDS(info, members, requests)

    GuildInfo info;
    List<MemberInfo> members;
    List<PendingMember> requests;
};

struct GuildMembershipState : GvOnlineResultCommon {
    FIELDS(state, active, pending)

    GuildMembershipStateEnum state = GuildMembershipStateEnum::NotRetrieved;
    std::shared_ptr<Guild> active;
    List<PendingGuild> pending;
};

struct GetGuildRequest : GvOnlineRequestCommon {
    FIELDS(guild_id)

    std::string guild_id;
};

struct MemberRequest : GvOnlineRequestCommon {
    FIELDS(member_id)

    std::string member_id;
};

struct MemberRankRequest : GvOnlineRequestCommon {
    FIELDS(member_id, level)

    std::string member_id;
    // The rank to give.
    MemberRankEnum level = MemberRankEnum::Member;
};

struct SearchGuildRequest : GvOnlineRequestCommon {
    FIELDS(query)

    std::string query;
};

struct RecommandedGuildRequest : GvOnlineRequestCommon {
    FIELDS(locale)

    std::string locale;
};

struct SerachGuildResponse : GvOnlineResultCommon {
    FIELDS(results)

    std::optional<List<GuildInfo>> results;
};

using GetCurrentGuildStateRequest = GvOnlineRequestCommon;
using JoinGuildRequest = GetGuildRequest;
using LeaveGuildRequest = GvOnlineRequestCommon;
using AcceptMemberRequest = MemberRequest;
using RejectMemberRequest = MemberRequest;
using KickMemberRequest = MemberRequest;
using PromoteMemberRequest = MemberRankRequest;
using DemoteMemberRequest = MemberRankRequest;
