/*
 * Shows a short floating message when a buff lands on an active, living hero, and stores a record
 * of hero and buff type that is later taken out again. Removal and lookup share one search, which
 * yields the first match.
 */
#include "heroes/stats/BuffDisplayManager.h"

#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "core/locale/Locale.h"

REGISTER_COMPONENT(BuffDisplayManager)

namespace {

constexpr float kBuffMessageSeconds = 1;

}  // namespace

void BuffDisplayManager::AddBuffDisplay(Hero* hero, BuffDisplayType type, bool positive) {
    // A buff made for no hero stops here too, so it gets neither message nor record.
    if (!hero || !hero->activeAndEnabled() || hero->IsDead()) return;
    buffVisuals.push_back({hero, type});
    const std::string message = (positive ? "+" : "-") + Locale::GetString("String_Buff_" + EnumName(type));
    DamageManager::instance()->ShowCombatFeedback(message, hero->GetCombatMsgPosition(),
                                                  positive ? BuffColor : DebuffColor, false, kBuffMessageSeconds, true,
                                                  hero);
}

// The records of a destroyed hero read as null, like the hero of the buffs that they belong to.
void BuffDisplayManager::RemoveBuffDisplay(const Hero* hero, BuffDisplayType type) {
    // One call takes out one record, so two buffs of a type on one hero need two calls.
    if (const int index = IndexOf(hero, type); index >= 0) buffVisuals.RemoveAt(index);
}

int BuffDisplayManager::IndexOf(const Hero* hero, BuffDisplayType type) const {
    return buffVisuals.FindIndex(
        [&](const BuffVisualEffect& each) { return each.type == type && each.targetHero == hero; });
}
