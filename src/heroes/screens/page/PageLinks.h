#pragma once

// Where the hero's and the gear pages send a player who is short of something. Both leave the battle and close every
// screen first. From a battle that may not be left they only ask.
namespace PageLinks {

void OpenDeals();
void OpenSummons();

}  // namespace PageLinks
