/*
 * Turns one squad requirement into an icon with a short text, and into a longer explanation when
 * it is tapped. The setters store the raw value and hand an icon and a text to Draw, which records
 * the type and updates the widgets. A later tap reads that type back in Explanation to choose the
 * sentence, so the type and its value must be set together. Tag texts go through a chain of locale
 * lookups, which also handles tags that keep heroes out.
 */
#include "missions/screens/MissionConditionItem.h"

#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/roster/SquadData.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(MissionConditionItem)
REGISTER_ACTIONS(MissionConditionItem, OnConditionClicked)

namespace {

const Sprite* ConditionSprite(std::string_view name) {
    return SpriteManager::instance()->GetGeneralItemSprite(fmt::format("cond_{}", name));
}

// The tag that must stay out of the squad.
std::optional<std::string> ExcludedTag(const std::string& tag) {
    // A tag such as "NO_Tank" splits at the underscore into "NO" and "Tank", and the second piece
    // is the excluded tag. Tags without "NO_" give nullopt, which the callers read as a tag that
    // is asked for.
    if (!Strings::Contains(tag, "NO_")) return std::nullopt;
    return Strings::Split(tag, "_")[1];
}

}  // namespace

// Tries the squad-specific key first, then the bare tag as a key. Only when both are missing is a
// "NO_" tag taken apart: "NO_Tank" becomes the word for "no" followed by TagName("Tank"). The
// recursion goes one level deep at most, because a piece split at underscores can't contain "NO_"
// again.
std::string MissionConditionItem::TagName(const std::string& tag) {
    if (Locale::StringExists("String_Squad_" + tag)) return Locale::GetString("String_Squad_" + tag);
    if (Locale::StringExists(tag)) return Locale::GetString(tag);
    const std::optional<std::string> excluded = ExcludedTag(tag);
    return excluded ? Locale::GetString("String_No") + " " + TagName(*excluded) : "";
}

std::string MissionConditionItem::TagRule(const std::string& tag) {
    const std::optional<std::string> excluded = ExcludedTag(tag);
    return excluded ? Locale::GetString("String_Req_No_Tag", TagName(*excluded))
                    : Locale::GetString("String_Req_Tag", TagName(tag));
}

MissionConditionItem& MissionConditionItem::SetHeroesNumberCondition(int number) {
    heroesNumber = number;
    return Draw(MissionConditionType::HeroesNumber, ConditionSprite(fmt::format("number_{}", number)),
                Locale::GetString("String_Req_Heroes", number));
}

MissionConditionItem& MissionConditionItem::SetMinStarCondition(int stars) {
    minStars = stars;
    return Draw(MissionConditionType::MinStars, ConditionSprite(fmt::format("stars_{}", stars)),
                fmt::format("{} {}", stars, Locale::GetString("String_Stars")));
}

// The number goes into its own label, which Draw shows for this type alone. The name label beside
// it holds only the general text for team power.
MissionConditionItem& MissionConditionItem::SetMinPowerCondition(int power) {
    minPowerValue = power;
    minPower->SetText(std::to_string(power));
    return Draw(MissionConditionType::MinPower, ConditionSprite("power"), Locale::GetString("String_Team_Power"));
}

// With heroName set, the tag is looked up as a hero's sprite rather than as a condition sprite,
// and the type becomes HeroName. That type has no explanation, so a tap on it shows nothing.
MissionConditionItem& MissionConditionItem::SetHeroTagCondition(std::string tag, bool heroName) {
    heroTag = std::move(tag);
    if (!heroName) return Draw(MissionConditionType::HeroTag, ConditionSprite(heroTag), TagName(heroTag));
    return Draw(MissionConditionType::HeroName, SpriteManager::instance()->GetHeroItemSprite(heroTag),
                TagName(heroTag));
}

// Each setter ends here, so an item can be given another condition: the power label is hidden
// again for other types, and a null icon hides the image instead of leaving the previous picture.
MissionConditionItem& MissionConditionItem::Draw(MissionConditionType type, const Sprite* icon, std::string_view text) {
    conditionType = type;
    conditionIcon->SetSprite(icon);
    conditionIcon->gameObject().SetActive(icon != nullptr);
    conditionName->SetText(text);
    minPower->gameObject().SetActive(type == MissionConditionType::MinPower);
    return *this;
}

void MissionConditionItem::OnConditionClicked() {
    const std::string text = Explanation();
    if (text.empty()) return;
    // The height comes from the parent and x from this item, so the tooltip clears the whole row
    // yet stays in line with the tapped picture.
    Vec3 position = TooltipManager::Above(gameObject().parent()->rectTransform());
    position.x = transform().position().x;
    TooltipManager::gameplayInstance()->ShowTooltip(text, Locale::GetString("String_Mission_Conditions") + ":",
                                                    position);
}

std::string MissionConditionItem::Explanation() const {
    switch (conditionType) {
        case MissionConditionType::HeroesNumber: return Locale::GetString("String_Req_Number", heroesNumber);
        case MissionConditionType::MinStars: return Locale::GetString("String_Req_Stars", minStars);
        case MissionConditionType::MinPower: return Locale::GetString("String_Req_Power_Team", minPowerValue);
        case MissionConditionType::HeroTag: return TagExplanation();
        // HeroName and Invalid end up here, and the empty text makes OnConditionClicked return
        // before it opens a tooltip.
        default: return "";
    }
}

// Prefers a locale text written for the tag. Otherwise it builds the rule and, for a tag that
// squadsRef contains, appends the heroes who carry it.
std::string MissionConditionItem::TagExplanation() const {
    // "String_Leader" is a guild's rank.
    if (heroTag != "Leader" && Locale::StringExists("String_" + heroTag)) return Locale::GetString("String_" + heroTag);
    std::string text = TagRule(heroTag);
    if (!squadsRef->Contains(heroTag)) return text;

    const char* separator = "\n";
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (!hero->Tags().Contains(heroTag)) continue;
        // The exchange yields the line break for the first hero and a comma from then on, as in
        // "rule\nA, B, C". If no hero matches, the rule stays without a trailing break.
        text += std::exchange(separator, ", ");
        text += hero->IsHeroUnlocked() ? Locale::GetString(hero->id())
                                       : "<color=red>" + Locale::GetString(hero->id()) + "</color>";
    }
    return text;
}
