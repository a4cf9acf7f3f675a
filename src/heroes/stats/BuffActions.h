#pragma once

#include "heroes/stats/AbilityId.h"

class Hero;
class TagList;

// What a buff of the mechanic does when it acts once: heal, revive, taunt, reload and so on, by `percent`. Nothing
// happens for a mechanic without an action, nor unless the hero has a weapon that suits the tags (null suits any).
void RunBuffAction(AbilityId mechanic, Hero& hero, float percent, const TagList* weaponTags);
