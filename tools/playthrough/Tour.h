#pragma once

// A short look at everything that the game offers in its present state, whatever that is.
namespace Tour {

// Runs start-up to its end. False when that is a message that the game cannot go on; throws when it has no end.
bool AwaitLoading();
// Opens the map's screens, and fights for a while. Returns whether there was a battle.
bool Take();

}  // namespace Tour
