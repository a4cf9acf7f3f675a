#pragma once

#include "standin/server/guilds/GuildRules.h"
#include "standin/server/guilds/SimulatedDonors.h"

// The guilds that a new server begins with, and what simulated players do in any guild: they answer applications where
// no real officer could, ask to join, talk and donate. Names and words are in assets/server/guilds.json.
class SimulatedGuilds {
public:
    SimulatedGuilds(ServerWorld& world, GuildStore& store, GuildRules& rules, GuildRooms& rooms,
                    SimulatedDonors& donors);

    // Once for a database, when someone first looks.
    void Populate(DateTime now);
    // A guild that is founded now has no past to play.
    void Begin(int64_t guildId, DateTime now);
    void Advance(int64_t guildId, DateTime until);

private:
    struct Words {
        FIELDS(names, descriptions, talk, welcomes)

        List<std::string> names, descriptions, talk, welcomes;
    };

    struct Art {
        FIELDS(badges, frames)

        List<std::string> badges, frames;
    };

    // A guild while its steps are played.
    struct Scene {
        int64_t guildId;
        GuildInfo info;
        std::string language;
        List<GuildSeat> members;
    };

    void Found(const std::string& language, int number, int& nextPlayer, DateTime now);
    void AnswerApplications(int64_t guildId, DateTime until);
    void Answer(const GuildSeat& application, const GuildActor& officer);
    void Live(int64_t guildId, DateTime until);
    void PlayStep(Scene& scene, CatchUp::Step& step);
    void Recruit(Scene& scene, CatchUp::Step& step);
    void Talk(const Scene& scene, CatchUp::Step& step, const std::string& line);

    ServerWorld& world;
    GuildStore& store;
    GuildRules& rules;
    GuildRooms& rooms;
    SimulatedDonors& donors;
    // By language.
    OrderedMap<std::string, Words> words;
    Art art;
};
