#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/Rule.h"
#include "heroes/skills/SkillTreeNode.h"
#include "heroes/stats/Skill.h"
#include "heroes/wallet/ItemIds.h"
#include "telemetry/analytics/AnalyticsEvents.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

template <class Record>
Record AboutHero(const HeroData& hero) {
    Record event;
    event.hero_id = hero.id();
    event.hero_type = EnumName(hero.heroClass());
    event.hero_max_level = hero.heroMaxLevel();
    event.hero_stars = hero.stars();
    return event;
}

template <class Record>
Record AboutSkill(const SkillTreeNode& node) {
    if (!node.skill) throw GameError("the node has no skill");
    Record event = AboutHero<Record>(*HeroesManager::heroRoster().At(node.heroId));
    event.skill_id = node.skill->skillID.ToString();
    return event;
}

void SendRuleChange(const Rule& rule, std::string_view action, const AnalyticsManager::Currencies& currencies) {
    AnalyticsManager::SendModifyItem(rule.id, "rule", "", action, rule.currentLevel, 0, &currencies,
                                     rule.currentNugets);
}

}  // namespace

void AnalyticsManager::SendSkillUnlockEvent(const SkillTreeNode& skill) {
    Harmlessly([&] { AboutSkill<AnalyticsEvents::SkillUnlockEvent>(skill).Send(); });
}

void AnalyticsManager::SendSkillUpgradeEvent(const SkillTreeNode& skill) {
    Harmlessly([&] {
        auto event = AboutSkill<AnalyticsEvents::SkillUpgradeEvent>(skill);
        event.skill_to_level = skill.currentLevel;
        event.skill_action = "upgrade";
        event.Send();
    });
}

void AnalyticsManager::SendSkillTreeResetEvent(const HeroData& heroData) {
    Harmlessly([&] {
        auto event = AboutHero<AnalyticsEvents::SkillUpgradeEvent>(heroData);
        event.skill_id = "";
        event.skill_action = "reset";
        event.Send();
    });
}

void AnalyticsManager::SendModifyItem(std::string_view _item_id, std::string_view _item_type, std::string_view _rarity,
                                      std::string_view _action, int _to_level, int _to_stars,
                                      const Currencies* i_currencyList, int _allocated_nuggets,
                                      std::optional<std::string> _replacement) {
    AnalyticsEvents::ModifyItem event;
    event.item_id = _item_id;
    event.item_type = _item_type;
    event.rarity = _rarity;
    event.action = _action;
    event.to_level = _to_level;
    event.to_stars = _to_stars;
    event.replacement = std::move(_replacement);
    event.allocated_nuggets = _allocated_nuggets;
    event.Send(i_currencyList ? CreateEconomyChange(*i_currencyList) : Change());
}

void AnalyticsManager::SendHeroObtainEvent(const HeroData& hero) {
    SendModifyItem(hero.id(), "hero", hero.rarity(), "obtain", 0, hero.stars());
}

void AnalyticsManager::SendHeroEvolveEvent(const HeroData& hero, int toStars, const Currencies& i_currencyList) {
    SendModifyItem(hero.id(), "hero", hero.rarity(), "evolve", 0, toStars, &i_currencyList);
}

void AnalyticsManager::SendWeaponObtainEvent(const WeaponData& weapon) {
    SendModifyItem(weapon.weaponId, "weapon", weapon.weaponRarity, "obtain", 0, 0);
}

void AnalyticsManager::SendWeaponUpgradeEvent(const WeaponData& weapon, int toLevel, int toStars,
                                              const Currencies& i_currencyList) {
    SendModifyItem(weapon.weaponId, "weapon", weapon.weaponRarity, "upgrade", toLevel, toStars, &i_currencyList);
}

void AnalyticsManager::SendWeaponEvolveEvent(const WeaponData& weapon, int toLevel, int toStars,
                                             const Currencies& i_currencyList) {
    SendModifyItem(weapon.weaponId, "weapon", weapon.weaponRarity, "evolve", toLevel, toStars, &i_currencyList);
}

void AnalyticsManager::SendWeaponScrapEvent(const WeaponData& weapon, const Currencies& i_currencyList) {
    SendModifyItem(weapon.weaponId, "weapon", weapon.weaponRarity, "scrap", 0, 0, &i_currencyList);
}

void AnalyticsManager::SendTrinketObtainEvent(const TrinketInstance& trinket) {
    SendModifyItem(trinket.trinketId, "trinket", trinket.trinketRarity(), "obtain", 0, 0);
}

void AnalyticsManager::SendTrinketUpgradeEvent(const TrinketInstance& trinket, int toLevel, int toStars,
                                               const Currencies& i_currencyList) {
    SendModifyItem(trinket.trinketId, "trinket", trinket.trinketRarity(), "upgrade", toLevel, toStars, &i_currencyList);
}

void AnalyticsManager::SendTrinketEvolveEvent(const TrinketInstance& trinket, int toLevel, int toStars,
                                              const Currencies& i_currencyList) {
    SendModifyItem(trinket.trinketId, "trinket", trinket.trinketRarity(), "evolve", toLevel, toStars, &i_currencyList);
}

void AnalyticsManager::SendTrinketScrapEvent(const TrinketInstance& trinket, const Currencies& i_currencyList) {
    SendModifyItem(trinket.trinketId, "trinket", trinket.trinketRarity(), "scrap", 0, 0, &i_currencyList);
}

void AnalyticsManager::SendRuleObtainEvent(const Rule& rule, const Currencies& i_currencyList) {
    SendRuleChange(rule, "obtain", i_currencyList);
}

void AnalyticsManager::SendRuleUpgradeEvent(const Rule& rule, const Currencies& i_currencyList) {
    SendRuleChange(rule, "upgrade", i_currencyList);
}

void AnalyticsManager::SendRuleAddNuggetsEvent(const Rule& rule, const Currencies& i_currencyList) {
    SendRuleChange(rule, "add_nuggets", i_currencyList);
}

void AnalyticsManager::SendRuleShuffleEvent(const Rule& oldRule, const Rule& newRule,
                                            const Currencies& i_currencyList) {
    SendModifyItem(oldRule.id, "rule", "", "shuffle", 0, 0, &i_currencyList, newRule.currentNugets, newRule.id);
}

void AnalyticsManager::SendFindNewRuleEvent(const Rule& rule, int64_t nuggetsCost) {
    Quillstone::EconomyChange change;
    AddEconomyObjectToList(change.items, "rule", rule.id, 1);
    AddEconomyObjectToList(change.items, "Nugget", ItemIds::kNugget, -nuggetsCost);
    AnalyticsEvents::FindRuleEvent().Send(change);
}
