#pragma once

class RandomGenerator;

// Battles that end at an odd moment. The player has opened this and that over them, and taps on while the screen
// changes.
namespace Brawl {

// From anywhere, enters a battle at random: a city, a mission of the day, a tower, a raid or a tournament run. It is
// won, left, retreated from, or closed when its time is up. Prints every step. Ends on the map, and throws when that
// cannot be reached, stands still, or finds a hero in two places.
void Fight(RandomGenerator& random);
// Every hero in the battle dies.
void FellParty();

}  // namespace Brawl
