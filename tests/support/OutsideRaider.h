/*
 * Adds raid moves to the outside player, each a request record turned into JSON and posted to a
 * raid path. Nothing about the raid is kept here: its id, the teams and the battlegroup token are
 * read from the server whenever a move needs them, so one move can cost several requests.
 */
#pragma once

#include "guilds/raids/model/RaidRecords.h"
#include "support/OutsidePlayer.h"

// Another player on the server, in their guild's raid. What may be refused answers the error's number, or 0.
class OutsideRaider : public OutsidePlayer {
public:
    using OutsidePlayer::OutsidePlayer;

    std::optional<GuildRaid> Raid() {
        const auto raids = FromValue<List<GuildRaid>>(Do(RaidPaths::kActive)["raids"]);
        return raids.empty() ? std::nullopt : std::optional(raids.front());
    }
    int StartRaid(std::string gridId) { return Try(RaidPaths::kStart, StartRaidRequest{std::move(gridId)}); }
    int Abandon() { return Try(RaidPaths::kEnd, AbandonRaidRequest{Raid()->id}); }
    // Teams count from 0. Like Abandon, this needs an active raid to take the id from.
    int JoinTeam(int team) { return Try(RaidPaths::kJoin, JoinBattleGroupRequest{Raid()->battlegroups[team].id}); }
    // Empty outside a team.
    JoinedBattlegroup Place() { return FromValue<JoinedBattlegroup>(Do(RaidPaths::kCurrent)["raids"][0]); }

    // The token is fetched afresh for each move, so a change of team is followed.
    int Enter(int node) { return Try(RaidPaths::kStartNode, StartNodeRequest{Place().battlegroup_token, node}); }
    int Complete(int progress = 1000) {
        return Try(RaidPaths::kCompleteWithDetails, CompleteNodeRequest{Place().battlegroup_token, progress});
    }
    int Bail() { return Try(RaidPaths::kBail, BailNodeRequest{Place().battlegroup_token}); }
    void Clear(int node) {
        // A failed assertion leaves only this method; the calling test runs on.
        ASSERT_EQ(Enter(node), 0) << node;
        ASSERT_EQ(Complete(), 0) << node;
    }

    RaidLeaderboard Board(std::string raidId) {
        // The abandon request serves here because a raid id is all it is filled with.
        return FromValue<RaidLeaderboard>(Do(RaidPaths::kLeaderboard, ToValue(AbandonRaidRequest{std::move(raidId)})));
    }
    // A child of a team's room, as a map.
    Value Room(const std::string& teamId, const char* child) {
        const Value read = ReadNode(fmt::format("raids//{}//{}//{}", Guild()["info"]["id"].AsString(), teamId, child));
        Value children = Value::Map();
        // The children arrive as a list of key and value pairs; the map lets a test look them up
        // by key.
        for (const Value& each : read["children"].items()) children.Set(each["key"], each["value"]);
        return children;
    }

    template <class Request>
    int Try(const char* path, const Request& request) {
        // A reply that carries no error number gives 0.
        return Call(path, ToValue(request)).Get("errorCode", 0);
    }
};
