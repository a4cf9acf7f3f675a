/*
 * Builds a trinket's ability from its table row and turns its amounts into text. The amounts for a
 * number of stars come from the getters in the header, and StepMarkup adds what the next star
 * would bring. The description puts both into a localized format.
 */
#include "heroes/stats/TrinketAbility.h"

#include "core/locale/Locale.h"
#include "core/tables/Tables.h"
#include "heroes/gear/GearItem.h"

TrinketAbility::TrinketAbility(const TrinketAbilityEntry& row)
    : abilityId(AbilityId::FromString(row.ability_id)),
      buffDurationType(row.skill_duration_type),
      buffEventType(row.event_trigger),
      enemyType(row.enemy_type),
      valueInitial(row.value_initial),
      valueIncrement(row.value_increment),
      secondaryValueInitial(row.secondary_value_initial),
      secondaryValueIncrement(row.secondary_value_increment),
      chanceInitial(row.chance_initial),
      chanceIncrement(row.chance_increment),
      timerInitial(row.timer_initial),
      timerIncrement(row.timer_increment),
      capStack(row.cap_stack),
      capValue(row.cap_value),
      heroTags(TagList::Parse(row.hero_tag)),
      weaponTags(TagList::Parse(row.weapon_tag)),
      zombieDebuff(row.zombie_debuff),
      weaponEffectToApply(row.weapon_effect_to_apply),
      descriptionId(row.skill_id),
      titleId(row.title_id),
      iconName(row.icon) {}

// Shows one amount only. A value that grows wins over a chance that grows; if neither grows, or
// there is no star yet, the text is empty. Both forms end in a space.
std::string TrinketAbility::GetValueStringForStars(int stars) const {
    if (stars < 1) return {};
    if (valueIncrement != 0) {
        // A share of 0.125 is shown as "12.5% ".
        const float value = GetValueForStars(stars);
        // Unlike the other mechanics, this one counts in shares: 0.1 is 10%.
        return abilityId == AbilityId::DamageReduction ? Format("{0:0.##}% ", 100 * value) : ToText(value) + " ";
    }
    return chanceIncrement != 0 ? ToText(GetChanceForStars(stars)) + "% " : "";
}

// No step is shown at the highest star, since there is no next one.
std::string TrinketAbility::StepMarkup(float increment, int stars) {
    return stars >= GearItem::kMaxStars || increment == 0 ? "" : Format("<color=green>(+{0})</color>", increment);
}

std::string TrinketAbility::GetDescriptionForStars(int currentStars, bool showUpgrade) const {
    // Zero stars are described with the amounts of one star. The original count is still needed
    // below, where zero also suppresses the upgrade steps.
    const int stars = currentStars == 0 ? 1 : currentStars;
    const float value = GetValueForStars(stars);
    const float secondary = GetSecondaryValueForStars(stars);
    const float timer = GetDurationForStars(stars);
    const float chance = GetChanceForStars(stars);
    try {
        // The localized text refers to the arguments by position: {0} value, {1} secondary value,
        // {2} duration, {3} chance, {4} stack cap, {5} value cap. Both calls below have to keep
        // this order.
        const std::string format = Locale::GetString(descriptionId);
        if (!showUpgrade || currentStars == 0)
            return Format(format, value, secondary, timer, chance, capStack, capValue);
        return Format(format, ToText(value) + GetNextValueStep(stars), ToText(secondary) + GetNextSecondaryStep(stars),
                      ToText(timer) + GetDurationStep(stars), ToText(chance) + GetNextChanceStep(stars), capStack,
                      capValue);
    } catch (const FormatError&) {
        // A malformed localized text shows up as a red message on the screen instead of letting
        // the exception escape.
        return Format("<color=red>Invalid characters in trinket ability {0} check sheet file!</color>",
                      abilityId.value());
    }
}
