#pragma once

#include "online/content/ContentPayload.h"
#include "online/content/ServerString.h"

// The content document of guild contests.

ENUM(ContestType, Raid, Donation);

// A prize for the guilds whose ranks run from tier_start to tier_end.
struct GuildContestReward {
    FIELDS(index, tier, tier_start, tier_end, reward_type, reward_tag1, reward_tag2, value)

    int index = 0, tier = 0, tier_start = 0, tier_end = 0;
    std::string reward_type, reward_tag1, reward_tag2;
    int64_t value = 0;
};

struct GuildContestServerModel {
    // A name that is not spelled exactly counts as Raid.
    ContestType type() const { return TryParseEnum<ContestType>(contest_type).value_or(ContestType::Raid); }

    FIELDS(id, contest_type, name, description, rewards)

    std::string id, contest_type;
    ServerString name, description;
    List<GuildContestReward> rewards;
};

using ContestsPayload = ContentDocument<GuildContestServerModel>;
