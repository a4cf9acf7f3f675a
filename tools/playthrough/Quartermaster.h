#pragma once

#include "engine/base/List.h"

class HeroData;

// The choices that autoplay makes between battles. It takes no screen's way there, but calls what the screens' buttons
// call, at the same prices.
namespace Quartermaster {

// The strongest heroes who are not in a mine, those already in a battle included.
List<HeroData*> BestSquad(int size);
// Makes the pulls and buys the stars and rule levels that can be had.
void Recruit();
// Gives that squad the best gear, scraps what is of no more use, and improves what they hold.
void Outfit(const List<HeroData*>& squad);

}  // namespace Quartermaster
