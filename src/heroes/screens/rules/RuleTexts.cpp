/*
 * Wraps text in a rich-text colour tag, joins the localized level word to a rule's current level,
 * and resolves its unlocking mission to a title; each call formats afresh and no state is kept
 * here.
 */
#include "heroes/screens/rules/RuleTexts.h"

#include "core/locale/Locale.h"
#include "heroes/rules/Rule.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

std::string RuleTexts::Colored(std::string_view text, Color color) {
    return fmt::format("<color=#{}>{}</color>", color.ToHex(), text);
}

std::string RuleTexts::Level(const Rule& rule) {
    return fmt::format("{} {}", Locale::GetString("String_Level"), rule.currentLevel);
}

std::string RuleTexts::UnlockMissionTitle(const Rule& rule) {
    const auto mission = MissionManager::instance()->missions.ValueOr(rule.unlockMissionId);
    return mission ? mission->LocalizedTitle() : "";
}
