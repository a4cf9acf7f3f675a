#pragma once

#include <string>

#include "engine/base/List.h"

class HeroData;

// The choices that autoplay makes between battles. It takes no screen's way there, but calls what the screens' buttons
// call, at the same prices.
namespace Quartermaster {

// The strongest heroes who are free, or already in that mission, and whom its conditions let in. Those whom it names
// come first, and those who lack its stars last.
List<HeroData*> BestSquad(int size, std::string_view missionId);
// Makes the pulls, and buys the stars and rule levels that can be had.
void Recruit(std::string_view missionId);
// Buys what the markets have for the best heroes and their gear.
void GoShopping(std::string_view missionId);
// Gives that squad the best gear.
void Equip(const List<HeroData*>& squad);
// Also scraps what is of no more use, and improves what they hold.
void Outfit(const List<HeroData*>& squad);
// How many heroes and rules the player has, and how strong the best squad is.
std::string Stocktaking();
// What the wallet still holds, but for the heroes' shards.
std::string Leftovers();

}  // namespace Quartermaster
