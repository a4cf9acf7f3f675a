#pragma once

#include <string>

#include "engine/base/Random.h"

// A restless member of a guild, all by taps: raids, donates, chats, changes ranks, leaves and comes back. Other games
// may pull the ground away at any moment, so whatever is not there to be tapped is passed over.
namespace GuildLife {

// From anywhere, one outing at random. A player without a guild joins the one of that name.
void GoOut(const std::string& guildName, RandomGenerator& random);
// Starts or joins a raid where there is none, and often ends in a battle of it.
void GoRaiding(RandomGenerator& random);

}  // namespace GuildLife
