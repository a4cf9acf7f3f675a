#pragma once

#include "engine/codec/Value.h"

namespace Belongings {

// All that a price can take or a reward can bring, as a map from a name to an amount. Nothing has the amount 0.
Value Count();
// Says how the second of two counts differs from the first.
std::string Difference(const Value& before, const Value& after);
// Throws when a hero is away anywhere but in a city or a mine, which are all that outlast a week's absence.
void ExpectHeroesBack();
// Throws when a hero is in a battle or a mine that another one holds, or none. A tournament run holds nobody.
void ExpectHeroesInOnePlace();

}  // namespace Belongings
