/*
 * Turns an upgrade's type, the week's rule and the player's level into text and a sprite. For
 * score upgrades the rule gives a tag, which is looked up once for a text key and once for an
 * icon; the other types have fixed sprites and no tag. Numbers come from CruxManager and pass
 * through ParseValue before they go into localized text.
 */
#include "liveops/tournament/CruxUpgradeInfo.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "liveops/tournament/CruxManager.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(CruxUpgradeInfo)

namespace {
constexpr char kNoBreakSpace[] = "\u00a0";
}

std::string CruxUpgradeInfo::Tag() const {
    using enum Crux::UpgradeType;
    const GvOnline::TournamentRule* rule = CruxManager::instance()->GetTournamentRule();
    if (!rule) return "";
    switch (itemType) {
        case eHeroScore: return rule->hero_tag;
        case eWeaponScore: return rule->weapon_tag;
        // A debuff takes precedence; the kill type is used only when the rule names none.
        case eKillTypeScore: return rule->debuff_type.empty() ? rule->kill_type : rule->debuff_type;
        default: return "";
    }
}

std::string CruxUpgradeInfo::TagStringId() const {
    return GameLoadingManager::instance()->cruxStringIds.ValueOr(Tag());
}

std::string CruxUpgradeInfo::TagText() const {
    const std::string key = TagStringId();
    // An empty key yields empty text without asking Locale.
    return key.empty() ? "" : Locale::GetString(key);
}

std::string CruxUpgradeInfo::RuleSpriteId() const {
    using enum Crux::UpgradeType;
    switch (itemType) {
        case eHeroStartLevel: return "crux_increase_hero_start_level";
        case eGameSpeed: return "crux_increase_speed";
        case eGameDuration: return "crux_increase_time";
        default: return GameLoadingManager::instance()->cruxRuleIconIds.ValueOr(Tag());
    }
}

const Sprite* CruxUpgradeInfo::RuleSprite() const {
    return SpriteManager::instance()->GetCruxRuleSprite(RuleSpriteId());
}

std::string CruxUpgradeInfo::ParseValue(float value) const {
    using enum Crux::UpgradeType;
    if (itemType == eGameDuration) {
        // Fractions of a second are cut off, so 90.9 counts as 90. The no-break spaces below keep
        // the time from being split across two lines.
        const std::string time = TimerUtility::FormatSeconds(Math::TruncateToLong(value), false);
        return Strings::Replace(time, " ", kNoBreakSpace);
    }
    // Speed is stored as a factor and shown as a percentage: 1.25 becomes 125%.
    return itemType == eGameSpeed ? Format("{0:0}%", value * 100) : Format("{0}", value);
}

std::string CruxUpgradeInfo::Value() const {
    const CruxManager& crux = *CruxManager::instance();
    // Before joining there are no levels and GetStatValue would throw, so the base value is shown.
    return ParseValue(crux.IsJoined() ? crux.GetStatValue(itemType) : crux.GetBaseStat(itemType));
}

std::string CruxUpgradeInfo::NextValue() const {
    const CruxManager& crux = *CruxManager::instance();
    // One increment above the current value: 75 with an increment of 5 shows 80. It does not check
    // whether a further level exists.
    return ParseValue(crux.GetStatValue(itemType) + crux.GetStatIncrement(itemType));
}

// The text of a score upgrade has a place for the tag, also in a week whose tag has no name.
std::string CruxUpgradeInfo::WithTagAndValue(std::string_view key) const {
    // The tag goes first and the value second for a score upgrade; for the others the value is the
    // first argument. The texts must number their places accordingly.
    return RaisesScore() ? Locale::GetString(key, TagText(), Value()) : Locale::GetString(key, Value());
}

std::string CruxUpgradeInfo::UpgradeDescription() const {
    return Locale::GetString(upgradeDescriptionId, Value(), NextValue());
}

std::string CruxUpgradeInfo::ItemDescription() const {
    return Locale::GetString(generalDescriptionId, TagText());
}
